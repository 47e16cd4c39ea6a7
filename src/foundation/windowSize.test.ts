import { foldLayout, scaledPaneWidth } from '@/foundation/windowSize';

test.each([
  [599, 900, 'phone', 'compact', 599],
  [1000, 599, 'phone', 'compact', 1000],
  [600, 900, 'foldPortrait', 'medium', 600],
  [840, 840, 'foldPortrait', 'expanded', 840],
  [900, 600, 'foldLandscape', 'medium', 812],
])('a window of %i × %i is %s', (width, height, mode, sizeClass, contentWidth) => {
  expect(foldLayout(width, height)).toMatchObject({ mode, sizeClass, contentWidth });
});

test('side panes grow with the window, within their limits', () => {
  expect([760, 852, 600].map(width => scaledPaneWidth(280, width))).toEqual([280, 320, 240]);
  expect(foldLayout(900, 600).paneWidth(304, { max: 320 })).toBe(320);
  expect(scaledPaneWidth(280, 760, { min: 300, max: 290 })).toBe(300);
});
