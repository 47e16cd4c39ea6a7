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

test.each([
  ['the open page', false, 'Отправлено'],
  ['a page that is turned away', true, ''],
])('the first words of a text on %s', async (_, isAway, heard) => {
  const { LiveText } = jest.requireActual<typeof import('./LiveText.web')>('./LiveText.web');
  const place = document.body.appendChild(document.createElement('div'));
  place.setAttribute('aria-hidden', String(isAway));
  const spoken = made.mock.results[0]?.value as ShadowRoot;
  spoken.textContent = '';
  await act(async () => createRoot(place).render(createElement(LiveText, null, 'Отправлено')));
  expect(spoken.textContent).toBe(heard);
});
