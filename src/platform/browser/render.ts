import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { createSheet } from 'react-native-web/dist/exports/StyleSheet/dom';

export { hydrate } from 'react-native-web/dist/exports/render';

/**
 * Draws at once instead of a moment later: a browser keeps compiled only what has run by the end of
 * the script, and compiles everything else anew at each start.
 */
export default function render(element: ReactNode, place: HTMLElement): Root {
  createSheet(place);
  const root = createRoot(place);
  flushSync(() => root.render(element));
  return root;
}
