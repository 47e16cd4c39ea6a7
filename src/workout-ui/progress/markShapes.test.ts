/*
 * Checks the shapes and numbers behind the streak marks without rendering anything. Most cases
 * count the pieces in each path, so they hold when coordinates shift; the sector test pins exact
 * paths instead.
 */
import { themePalettes } from '@/foundation/theme/palettes';
import {
  barNumber,
  barParts,
  heroPlates,
  iceText,
  type MarkedWeek,
  ringNumber,
  ringParts,
  ringSectors,
} from '@/workout-ui/progress/markShapes';

const week = (done: number, state: Partial<MarkedWeek> = {}): MarkedWeek => ({
  done,
  frozen: false,
  counted: false,
  inProgress: false,
  ...state,
});
/**
 * Each piece starts with one `M`, so two sectors split into three strings and count as 2.
 */
const pieces = (path: string) => path.split('M').length - 1;
/**
 * Empty paths are left out, so an exact comparison also proves that no other layer is drawn.
 */
const drawn = (parts: object) =>
  Object.fromEntries(
    Object.entries(parts).flatMap(([name, path]) => (path ? [[name, pieces(String(path))]] : [])),
  );

test.each<[string, MarkedWeek, number, ring: object, numbers: [string, string]]>([
  ['beyond its goal', week(5, { counted: true }), 3, { teal: 3 }, ['5', '+2']],
  ['a broken run', week(0, { broke: 6 }), 3, { track: 3 }, ['0', '0']],
  ['in progress', week(0, { inProgress: true }), 4, { track: 4 }, ['', '']],
  ['missed', week(1), 3, { grey: 1, track: 2 }, ['', '']],
])('a week %s', (_, given, goal, ring, numbers) => {
  expect(drawn(ringParts(given, goal))).toEqual(ring);
  expect([ringNumber(given, goal), barNumber(given, goal)]).toEqual(numbers);
});

// One workout of three: the glaze still counts 3, as it lies on free slots too.
test('a frozen week is iced, with snow on its barbell', () => {
  const frozen = week(1, { frozen: true });
  expect(drawn(ringParts(frozen, 3))).toMatchObject({ frost: 1, frostDim: 2, facets: 4, glint: 1 });
  expect(drawn(barParts(frozen, 3))).toMatchObject({ iced: 1, iceSlots: 2, glaze: 3, cap: 1 });
});

test('the next plate of the current week stands out', () => {
  // The first free slot becomes `next`, which leaves three of the four.
  expect(drawn(barParts(week(0, { inProgress: true }), 4))).toMatchObject({ next: 1, slots: 3 });
});

test('sectors stand clockwise from twelve with gaps between them', () => {
  // A quarter less half a gap of 12 degrees at each end runs from 12 to 78 degrees.
  expect(ringSectors(0, 1, 4)).toBe('M13.87 3.2A9 9 0 0 1 20.8 10.13');
  // Two halves, since an SVG arc that ends where it starts draws nothing.
  expect(ringSectors(0, 1, 1)).toBe('M12 3A9 9 0 0 1 12 21M12 21A9 9 0 0 1 12 3');
  expect(ringSectors(2, 2, 4)).toBe('');
});

// For 16 weeks beyond the goal, the room is 230 - 32 = 198 for a wish of 240, so 15 shrinks to
// 12.4. Sixty weeks would get 1.8 and stop at the minimum of 4.
test.each([
  [20, 0, 9.5, 9.5],
  [16, 16, 12.4, 12.4],
  [15, 3, 15, 10],
  [60, 0, 4, 4],
])('%d weeks, %d of them beyond the goal', (count, beyond, widest, narrowest) => {
  // The weeks beyond the goal come last here, yet their plates must come first.
  const weeks = Array.from({ length: count }, (_, index) => ({
    counted: true,
    goal: 3,
    done: index >= count - beyond ? 4 : 3,
  }));
  // The uncounted week in front must not get a plate.
  const plates = heroPlates([{ counted: false, goal: 3, done: 0 }, ...weeks], 0, count);
  expect(plates).toHaveLength(count);
  expect([plates[0], plates.at(-1)]).toEqual([widest, narrowest]);
});

test('frozen weeks are named in a colour that the ground allows', () => {
  expect(iceText({ background: '#ffffff' })).toBe(iceText(themePalettes.light));
  expect(iceText(themePalettes.dark)).toBe('#9fb6c8');
});
