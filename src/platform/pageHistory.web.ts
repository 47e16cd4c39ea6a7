/** Absent in older browsers: there nothing holds the way back under the first page of a visit. */
const { navigation } = window as { navigation?: Navigation };
const placeNow = () => navigation?.currentEntry?.index ?? 0;
let loadedAt = placeNow();

/** What the way back closes instead of leaving the page; the topmost comes last. */
const covers: (() => void)[] = [];
/** Where the last step began. */
let cameFrom = loadedAt;
/** Steps of the app itself that have not ended yet. */
let ownSteps = 0;
let lastStep = Promise.resolve();
let arrive = (): void => undefined;

/**
 * Moves in the browser's history without telling the router. Every step of the app goes this way: not every
 * browser tells who has caused one, so all others count as the user's. What he presses meanwhile is undone.
 */
export function travel(steps: number): Promise<void> {
  const page = navigation?.entries()[placeNow() + steps];
  ownSteps += 1;
  lastStep = lastStep
    .then(() =>
      navigation && page ? reach(navigation, page.key) : step(() => window.history.go(steps)),
    )
    .then(() => void (ownSteps -= 1));
  return lastStep;
}

/** Not for ever: Firefox may forget a page that it is showing. */
const TRIES = 5;

async function reach(pages: Navigation, page: string) {
  for (let tries = 0; pages.currentEntry?.key !== page && tries < TRIES; tries += 1) {
    await step(() => {
      const { committed, finished } = pages.traverseTo(page);
      // They fail when the user goes somewhere himself.
      Promise.all([committed, finished]).catch(() => setTimeout(arrive));
    });
  }
}

const PATIENCE_MS = 1000;

/** Nothing tells that there is no such page, or that the user has chosen to stay where he is. */
const step = (begin: () => void) =>
  new Promise<void>(resolve => {
    arrive = resolve;
    setTimeout(resolve, PATIENCE_MS);
    begin();
  });

/**
 * Under the first page of a visit nothing can hold the way back: the app itself would be left. The page
 * therefore gets a second entry there, at which the way back goes on by itself when nothing was covered.
 */
function layFloor() {
  const isFirst = !navigation?.entries()[placeNow() - 1]?.sameDocument;
  if (!navigation?.currentEntry || !isFirst || window.history.length === 1) return;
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
  covers.push(close);
  // On its way through the history the app isn't at the covered page yet.
  void lastStep.then(layFloor);
  return () => void covers.splice(covers.indexOf(close), 1);
}

/** The page is asked to be left once the browser is back there; the windows over it come first. */
export function holdPage(leave: () => void): () => void {
  covers.unshift(leave);
  return () => void covers.splice(covers.indexOf(leave), 1);
}

function answerHistory(event: PopStateEvent) {
  const topmost = covers.at(-1);
  if (ownSteps > 0) {
    event.stopImmediatePropagation();
    arrive();
  } else if (topmost) {
    event.stopImmediatePropagation();
    // Older browsers don't tell the place: most steps lead one page back.
    void travel(cameFrom - placeNow() || 1).then(() => covers.includes(topmost) && topmost());
  } else if (event.state?.isFloor) {
    const isFromAbove = cameFrom === placeNow() + 1;
    openFloor();
    if (isFromAbove) {
      event.stopImmediatePropagation();
      window.history.back();
    }
  }
}

navigation?.addEventListener('navigate', () => void (cameFrom = placeNow()));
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
    const isThere = placeNow() === loadedAt && ownSteps === 0;
    if (!isThere || !wasThere) {
      if (looks > 0) forgetOnceRested(first, isThere, looks - 1);
      return;
    }
    const { state } = window.history;
    const { href } = window.location;
    void travel(first - loadedAt).then(() => window.history.replaceState(state, '', href));
    loadedAt = first;
  }, LOOK_MS);
}
