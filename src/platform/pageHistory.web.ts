interface Cover {
  close: () => void;
  /** The place in the browser's history of the page under the cover. */
  place: number;
}

/** Absent in older browsers: there the way back leaves the page together with what lies over it. */
const { navigation } = window as { navigation?: Navigation };
const placeNow = () => navigation?.currentEntry?.index ?? 0;
let loadedAt = placeNow();

/** The topmost comes last. */
const covers: Cover[] = [];
let isByUser = false;
/** Where the last step began. */
let cameFrom = loadedAt;
let onArrival: (() => void) | null = null;

/** Moves in the browser's history without telling the router. */
function travel(steps: number, then: () => void) {
  onArrival = then;
  window.history.go(steps);
}

/**
 * Under the first page of a visit nothing can hold the way back: the app itself would be left. The page
 * therefore gets a second entry there, at which the way back goes on by itself when nothing was covered.
 */
function layFloor() {
  const isFirst = !navigation?.entries()[placeNow() - 1]?.sameDocument;
  if (!navigation || !isFirst || window.history.length === 1) return;
  const { state } = window.history;
  window.history.replaceState({ ...state, isFloor: true }, '');
  window.history.pushState(state, '');
}

/** The floor becomes a page like others: who has chosen it in the browser's list stays there. */
function openFloor() {
  const { isFloor: _, ...state } = window.history.state;
  window.history.replaceState(state, '');
}

/**
 * The browser tells only when it has left the page, so it is led back there before the cover
 * closes. The cover has no entry of its own in the history.
 */
export function takeWayBack(close: () => void): () => void {
  layFloor();
  const own: Cover = { close, place: placeNow() };
  covers.push(own);
  return () => void covers.splice(covers.indexOf(own), 1);
}

function answerHistory(event: PopStateEvent) {
  const topmost = covers.at(-1);
  if (onArrival) {
    event.stopImmediatePropagation();
    const then = onArrival;
    onArrival = null;
    then();
  } else if (topmost && isByUser) {
    event.stopImmediatePropagation();
    // Going 0 steps would reload the page.
    travel(topmost.place - placeNow() || 1, () => covers.includes(topmost) && topmost.close());
  } else if (isByUser && event.state?.isFloor) {
    const isFromAbove = cameFrom === placeNow() + 1;
    openFloor();
    if (isFromAbove) {
      event.stopImmediatePropagation();
      window.history.back();
    }
  }
}

// Notes who has caused the step, because the router goes back by itself too.
navigation?.addEventListener('navigate', event => {
  isByUser = event.userInitiated;
  cameFrom = placeNow();
});
// Added when this file loads, because the router's own listener must come after it.
window.addEventListener('popstate', answerHistory);

const LOOK_MS = 300;
const LOOKS = 30;

/**
 * Drops the pages that the app had opened before it was reloaded: the open page takes their place
 * in the history.
 */
export function forgetOlderPages(): void {
  const pages = navigation?.entries() ?? [];
  let first = loadedAt;
  while (pages[first - 1]?.sameDocument) first -= 1;
  if (first < loadedAt) forgetOnceRested(first, false, LOOKS);
}

/**
 * Waits for the router, which is still going back to the page that was loaded and then renames its
 * entry.
 */
function forgetOnceRested(first: number, wasThere: boolean, looks: number) {
  setTimeout(() => {
    const isThere = placeNow() === loadedAt && !onArrival;
    if (!isThere || !wasThere) {
      if (looks > 0) forgetOnceRested(first, isThere, looks - 1);
      return;
    }
    const { state } = window.history;
    const { href } = window.location;
    travel(first - loadedAt, () => window.history.replaceState(state, '', href));
    loadedAt = first;
  }, LOOK_MS);
}
