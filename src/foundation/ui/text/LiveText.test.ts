/** @jest-environment jsdom */
import { act, createElement, type ReactNode } from 'react';

jest.mock('react-native', () => ({ Text: 'p' }));
jest.mock('@/platform/accessibility', () => jest.requireActual('@/platform/accessibility.web'));

interface Root {
  render: (node: ReactNode) => void;
}
const { createRoot } = jest.requireActual<{ createRoot: (place: Element) => Root }>(
  'react-dom/client',
);

// Lets the test hear what is spoken.
const made = jest.spyOn(Element.prototype, 'attachShadow');
const query = { matches: false, addEventListener() {}, removeEventListener() {} };
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true, matchMedia: () => query });

jest.useFakeTimers();

test.each([
  ['on the open page', false, true, 'Отправлено'],
  ['on a page that is turned away', true, true, ''],
  ['that is gone again at once', false, false, ''],
])('the first words of a text %s', async (_, isAway, stays, heard) => {
  const { LiveText } = jest.requireActual<typeof import('./LiveText.web')>('./LiveText.web');
  const place = document.body.appendChild(document.createElement('div'));
  place.setAttribute('aria-hidden', String(isAway));
  const spoken = made.mock.results[0]?.value as ShadowRoot;
  spoken.textContent = '';
  const root = createRoot(place);
  await act(async () => root.render(createElement(LiveText, null, 'Отправлено')));
  if (!stays) await act(async () => root.render(null));
  jest.advanceTimersByTime(1000);
  expect(spoken.textContent).toBe(heard);
});
