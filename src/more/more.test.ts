/*
 * Checks which rows get a dividing line as rows appear and vanish, and how a text scale is put
 * into words.
 */
import { rowDividers } from '@/more/rowDividers';
import { textSizeLabel } from '@/more/settings/vision/visionTexts';

test('every visible row but the first has a line above it', () => {
  const rows = (check: boolean, apk: boolean) =>
    rowDividers([
      ['check', check],
      ['apk', apk],
      ['licenses', true],
    ]);
  expect(rows(false, false)).toEqual({ check: false, apk: false, licenses: false });
  // The hidden middle row gets no line, while the last one does, because a visible row precedes
  // it.
  expect(rows(true, false)).toEqual({ check: false, apk: false, licenses: true });
  expect(rows(true, true)).toEqual({ check: false, apk: true, licenses: true });
});

test.each([
  [1.02, 'Обычный'],
  [1.03, 'Крупнее, 103%'],
  [0.97, 'Мельче, 97%'],
  [0.9, 'Мельче, 90%'],
])('the phone’s text size %d', (scale, label) => {
  expect(textSizeLabel(scale)).toBe(label);
});
