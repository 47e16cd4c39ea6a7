/** @jest-environment jsdom */
import { act, createElement, type ReactNode } from 'react';

import { FittingText } from '@/foundation/ui/text/FittingText.web';

jest.mock('react-native', () => ({ Text: 'span' }));

interface Root {
  render: (node: ReactNode) => void;
  unmount: () => void;
}
const { createRoot } = jest.requireActual<{ createRoot: (place: Element) => Root }>(
  'react-dom/client',
);

/**
 * This browser draws nothing: its one text and the place around it are as wide as told here. Letters
 * take whole points, ten of them `words`.
 */
const wide = { place: 0, words: 100 };
const drawnWidth = (zoom: string) => 10 * Math.round((wide.words / 10) * Number(zoom || 1));
let resized: (entries: object[]) => void = () => undefined;

beforeAll(() => {
  const answer = (name: string, get: () => number) =>
    Object.defineProperty(Element.prototype, name, { get });
  answer('clientWidth', () => wide.place);
  answer('scrollWidth', () => Math.max(wide.place, wide.words));
  Element.prototype.getBoundingClientRect = () => ({ width: wide.place }) as DOMRect;
  Range.prototype.getBoundingClientRect = function (this: Range) {
    const { style } = this.startContainer as HTMLElement;
    return { width: drawnWidth(style.zoom) } as DOMRect;
  };
  Object.assign(globalThis, {
    IS_REACT_ACT_ENVIRONMENT: true,
    requestAnimationFrame: (run: () => void) => run(),
    ResizeObserver: class {
      constructor(tell: typeof resized) {
        resized = tell;
      }
      observe() {} // About a place without width it says nothing.
      disconnect() {}
    },
  });
  Object.assign(document, { fonts: new EventTarget() });
});

test('a text whose letters shrink by whole points still fits', async () => {
  const place = document.createElement('div');
  Object.assign(wide, { place: 87, words: 100 });
  const root = createRoot(place);
  await act(async () => root.render(createElement(FittingText, null, '18 подходов')));
  const { style } = place.firstElementChild as HTMLElement;
  expect(drawnWidth(style.zoom)).toBe(80);
  await act(async () => root.unmount());
  Object.assign(wide, { place: 0, words: 100 });
});

test('a text finds its size when a hidden page is shown, and again in a typeface that comes late', async () => {
  const place = document.createElement('div');
  const root = createRoot(place);
  await act(async () => root.render(createElement(FittingText, null, '80 кг')));
  const text = place.firstElementChild as HTMLElement;
  const loadTypeface = (words: number) => {
    wide.words = words;
    document.fonts.dispatchEvent(new Event('loadingdone'));
    return text.style.zoom;
  };
  wide.place = 81;
  resized([{ contentRect: { width: 81 } }]);
  expect(text.style.zoom).toBe('0.8');
  expect(loadTypeface(128)).toBe('0.625');
  await act(async () => root.unmount());
  expect(loadTypeface(100)).toBe('0.625');
});
