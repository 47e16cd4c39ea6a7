interface Cover {
  close: () => void;
  /** Of the page under it. */
  place: number;
}

/** Absent in older browsers: there the way back leaves the page together with what lies over it. */
const { navigation } = window as { navigation?: Navigation };
const placeNow = () => navigation?.currentEntry?.index ?? 0;
let loadedAt = placeNow();

/** The topmost comes last. */
const covers: Cover[] = [];
let isByUser = false;
let onArrival: (() => void) | null = null;

/** The router hears nothing of it. */
function travel(steps: number, then: () => void) {
  onArrival = then;
  window.history.go(steps);
}

/**
 * The browser tells only when it has left the page, so it is led there again before the cover
 * closes. No entry of the cover's own stays in the history.
 */
export function takeWayBack(close: () => void): () => void {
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
    // No steps would load the page anew.
    travel(topmost.place - placeNow() || 1, () => covers.includes(topmost) && topmost.close());
  }
}

// The router goes back by itself too.
navigation?.addEventListener('navigate', event => void (isByUser = event.userInitiated));
// At once: the router's own listener must come after it.
window.addEventListener('popstate', answerHistory);

const LOOK_MS = 300;
const LOOKS = 30;

/** The open page takes the place of those that the app had opened before it was loaded anew. */
export function forgetOlderPages(): void {
  const pages = navigation?.entries() ?? [];
  let first = loadedAt;
  while (pages[first - 1]?.sameDocument) first -= 1;
  if (first < loadedAt) forgetOnceRested(first, false, LOOKS);
}

/** The router is still on its way back to the page that was loaded, and then names it anew. */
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
