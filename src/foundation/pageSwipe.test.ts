import { pageTurn } from '@/foundation/pageSwipe';

const drag = { start: 0, travel: 0, velocity: 0, width: 400, canceled: false };

test.each([
  ['exactly a quarter, let go slowly', { travel: -100 }, 0],
  ['more than a quarter to the left', { travel: -101 }, 1],
  ['more than a quarter to the right, thrown back', { travel: 101, velocity: -900 }, -1],
  ['a short flick', { travel: -20, velocity: -700 }, 1],
  ['a short drag thrown the other way', { travel: -20, velocity: 700 }, 0],
  ['taken away by a call', { travel: -300, canceled: true }, 0],
  ['not measured yet', { travel: -300, width: 0 }, 0],
])('%s', (_, change, turn) => {
  expect(pageTurn({ ...drag, ...change })).toBe(turn);
});

test('a swipe that catches a page on its way leads where the finger goes', () => {
  // The next month is still arriving from the right.
  expect(pageTurn({ ...drag, travel: -120 }, 150)).toBe(1);
  // The month is leaving to the left and is held back.
  expect(pageTurn({ ...drag, travel: 30 }, -250)).toBe(0);
  expect(pageTurn({ ...drag, travel: -30 }, -250)).toBe(1);
});
