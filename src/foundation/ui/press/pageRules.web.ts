const known = new Set<string>();
/** In an element, because Safari before 16.4 takes no sheet without one. */
const { sheet } = document.head.appendChild(document.createElement('style'));

/** Adds a rule to the page, once. */
export function addCssRule(rule: string): void {
  if (known.has(rule)) return;
  known.add(rule);
  sheet?.insertRule(rule);
}

/** A finger on the area scrolls up and down, whatever a gesture there has set and whether it is on or off. */
export function letFingerScroll(area: HTMLElement): void {
  area.dataset.scrolls = '';
  addCssRule('[data-scrolls]{touch-action:pan-y!important}');
}
