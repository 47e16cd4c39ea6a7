import { intensityBars, withAlpha } from '@/foundation/theme/intensityLook';

test.each([
  ['#40CCBF', 0.1, 'rgba(64, 204, 191, 0.1)'],
  ['rgba(74, 136, 236, 0.16)', 0.5, 'rgba(74, 136, 236, 0.5)'],
  ['rgb( 1,2 ,3)', 1, 'rgba(1, 2, 3, 1)'],
  ['#fff', 0.5, '#fff'],
  ['#40ccbf80', 0.5, '#40ccbf80'],
])('%s at %d is %s', (color, alpha, result) => {
  expect(withAlpha(color, alpha)).toBe(result);
});

test('levels differ by their lit bars', () => {
  expect(['light', 'medium', 'heavy', 'odd', null, 3].map(x => intensityBars(x as never))).toEqual([
    1, 2, 3, 0, 0, 3,
  ]);
});
