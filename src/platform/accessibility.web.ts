import { flagStore } from './systemFlags';

const QUERIES = {
  highContrast: '(prefers-contrast: more), (forced-colors: active)',
  reduceMotion: '(prefers-reduced-motion: reduce)',
  reduceTransparency: '(prefers-reduced-transparency: reduce)',
} as const;
const names = Object.keys(QUERIES) as (keyof typeof QUERIES)[];

const hidden = 'position:absolute;top:0;overflow:hidden;clip-path:inset(50%);pointer-events:none;';

function hiddenElement(style: string): HTMLElement {
  const element = document.createElement('div');
  element.style.cssText = hidden + style;
  document.body.append(element);
  return element;
}

/** As wide as the browser's default text is high; 16 is what an untouched browser has. */
const ruler = hiddenElement('font:medium sans-serif;width:1em;height:0;');
ruler.ariaHidden = 'true';
const fontScale = () => ruler.getBoundingClientRect().width / 16 || 1;

const asked = () =>
  Object.fromEntries(names.map(name => [name, window.matchMedia(QUERIES[name]).matches]));

const flags = flagStore({ ...asked(), fontScale: fontScale() }, change => {
  const follow = () => change({ ...asked(), fontScale: fontScale() });
  const size = new ResizeObserver(follow);
  size.observe(ruler);
  const queries = names.map(name => window.matchMedia(QUERIES[name]));
  for (const query of queries) query.addEventListener('change', follow);
  return () => {
    size.disconnect();
    for (const query of queries) query.removeEventListener('change', follow);
  };
});

/** A page cannot learn whether a screen reader is on: it is always reported as off. */
export const systemFlags = flags.get;
export const onSystemFlags = flags.subscribe;

/** Stands there from the start: a screen reader says only what changes in it. */
const speaker = hiddenElement('width:1px;height:1px;');
speaker.ariaLive = 'polite';
/** Not part of the page's own text, where a search would find the words twice. */
const words = speaker.attachShadow({ mode: 'closed' });

export function announce(text: string): void {
  // The same words once more would be no change.
  words.textContent = words.textContent === text ? `${text}\u00A0` : text;
}

export const grouped = (label: string): object => ({ role: 'group', 'aria-label': label });
