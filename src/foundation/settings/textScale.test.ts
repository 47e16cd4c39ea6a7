import {
  isLargeLayout,
  roleFor,
  scaleTextMetrics,
  textScale,
} from '@/foundation/settings/textScale';

test.each([
  ['an ordinary text', 1, 1, 'body', undefined, 1],
  ['body text on a phone set to huge', 3, 1, 'body', undefined, 2],
  ['a heading there', 3, 1, 'heading', undefined, 1.45],
  ['a tab label there', 3, 1, 'nav', undefined, 1.3],
  ['a text with a cap of its own', 3, 1, 'body', 1.4, 1.4],
  ['a cap that would shrink', 3, 1, 'body', 0.5, 2],
  ['a phone set to tiny', 0.7, 1, 'body', undefined, 0.8],
  ['the boost of the workout', 1.2, 1.15, 'body', undefined, 1.38],
  ['a broken font scale', NaN, 1.15, 'body', undefined, 1.15],
] as const)('%s scales soundly', (_, system, boost, role, cap, scale) => {
  expect(textScale(system, boost, role, cap)).toBe(scale);
});

test('large layouts begin at 1.35', () => {
  expect([1.3, 1.349, 1.35].map(scale => isLargeLayout(scale, 1))).toEqual([false, false, true]);
  expect(isLargeLayout(1.2, 1.15)).toBe(true);
});

test('sizes and line heights grow together, nested texts inherit', () => {
  expect(scaleTextMetrics({ fontSize: 15, lineHeight: 21 }, 1.3, false)).toEqual({
    fontSize: 19.5,
    lineHeight: 27.3,
  });
  expect(scaleTextMetrics({}, 1.5, false)).toEqual({ fontSize: 21 });
  expect(scaleTextMetrics({}, 1.5, true)).toEqual({});
  expect([roleFor(24), roleFor(21.9), roleFor(24, 'body')]).toEqual(['heading', 'body', 'body']);
});
