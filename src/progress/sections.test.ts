import { pagerPosition, settledPage } from '@/progress/sections';

const drag = { start: 0, travel: 0, velocity: 0, width: 400, canceled: false };

test.each([
  ['a third of the page turns it', { travel: -133 }, 1],
  ['a fifth does not', { travel: -80 }, 0],
  ['a short flick does', { travel: -30, velocity: -700 }, 1],
  ['a flick against the drag does not', { travel: -30, velocity: 700 }, 0],
  ['a cancelled drag leads back', { travel: -300, canceled: true }, 0],
  ['there is nothing before the first page', { travel: 300 }, 0],
  ['nor after the last', { start: 1, travel: -300 }, 1],
  ['a drag that catches a slide begins at the nearer page', { start: 0.6, travel: 20 }, 1],
])('%s', (_, change, page) => {
  expect(settledPage({ ...drag, ...change })).toBe(page);
});

test('beyond their ends the pages give way by a third, or stand still', () => {
  expect(pagerPosition({ ...drag, travel: -100 }, true)).toBe(0.25);
  expect(pagerPosition({ ...drag, travel: 120 }, false)).toBeCloseTo(-0.1);
  expect(pagerPosition({ ...drag, travel: 120 }, true)).toBe(0);
});
