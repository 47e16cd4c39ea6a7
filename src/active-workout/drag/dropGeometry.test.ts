/*
 * Checks the drop geometry at its exact boundaries, then the Russian texts for rows, menus and
 * places. The geometry cases use plain numbers; the texts are built from a small sample workout
 * with two single exercises around a superset.
 */
import {
  dropZone,
  edgeStep,
  moveNotes,
  ordinalPlace,
  reorderItems,
  slotFor,
} from '@/active-workout/drag/dropGeometry';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { workoutUnits } from '@/training-data/workout/supersets';
import { sampleEntry, sampleExercise, sampleWorkout } from '@/training-data/workout/workoutSamples';

test('where a finger would drop', () => {
  // The gap stands second; only "c" can be joined.
  const rows = ['a', null, 'b', 'c'].map((key, index) => ({
    key,
    top: index * 108,
    height: 100,
    joinable: key === 'c',
  }));
  // The rows span 0 to 100, 108 to 208 (the gap), 216 to 316 and 324 to 424.
  const drop = (y: number) => dropZone(rows, y, 1);
  // At 49 the finger is in the upper half of "a", at 50 in the lower. 104 and 215 lie between rows
  // and keep the current slot.
  expect([-1, 49, 50, 104, 150, 215].map(drop)).toEqual([0, 0, 1, 1, 1, 1].map(slot => ({ slot })));
  expect([265, 266, 348, 400, 424, 425].map(drop)).toEqual(
    [1, 2, 2, 3, 3, 3].map(slot => ({ slot })),
  );
  // Both ends of the middle half, shares of 0.25 and 0.75, still count as over the row.
  expect([349, 399].map(drop)).toEqual([{ over: 'c' }, { over: 'c' }]);
  expect(dropZone([], 5, 3)).toEqual({ slot: 3 });
  // The possible centres are 20, 70 and 120, so 49 is already nearer to the second.
  expect([0, 49, 50, 999].map(y => slotFor([40, 40], 40, y, 10))).toEqual([0, 1, 1, 2]);
  // 45 is 25 away from both centres, and the earlier place wins.
  expect(slotFor([40], 40, 45, 10)).toBe(0);
});

test.each([
  ['at the top with a little left', [0, 600, 3, 100], -3],
  ['at the top of the list', [0, 600, 0, 100], 0],
  ['half into the upper zone', [36, 600, 50, 100], -7],
  ['in the middle', [300, 600, 50, 100], 0],
  ['beyond the lower edge', [700, 600, 50, 100], 14],
  ['at the end of the list', [700, 600, 100, 100], 0],
] as const)('scrolling %s', (_, [y, height, offset, max], step) => {
  expect(edgeStep(y, height, offset, max)).toBeCloseTo(step);
});

test('the short rows and the notes of the menus', () => {
  const workout = sampleWorkout([
    sampleEntry('a', 'xxo'),
    sampleEntry('b', 'xx', { superset_group: 1 }),
    sampleEntry('c', 'xx', { superset_group: 1 }),
    sampleEntry('d', 'x'),
  ]);
  // The last exercise gets no view on purpose, which shows the fallback name and an empty count.
  const views = workout.exercises
    .slice(0, 3)
    .map(entry => exerciseView(entry, sampleExercise(entry.id), null, null));
  const units = workoutUnits(workout);
  const items = reorderItems(units, views);
  // Non-breaking spaces are turned into plain ones to keep the expected texts readable.
  const spaced = (text: string | null | undefined) => text?.replaceAll('\u00A0', ' ');

  expect(items.map(({ key, name, sub, done }) => [key, spaced(name), spaced(sub), done])).toEqual([
    ['a', 'a', '2 из 3 подходов', false],
    ['b', 'Суперсет А', '2 из 2 · готово', true],
    ['d', 'Упражнение', '0 из 0 подходов', false],
  ]);
  expect(items[1]?.members?.map(member => member.label)).toEqual(['А1', 'А2']);
  const notes = [0, 1, 2].map(index => moveNotes(units, views, index));
  expect(notes.map(({ up, down }) => [spaced(up) ?? null, spaced(down) ?? null])).toEqual([
    [null, 'Встанет 2-м, после суперсета А'],
    ['Встанет 1-м, перед упражнением «a»', 'Встанет 3-м, после упражнения «Упражнение»'],
    ['Встанет 2-м, перед суперсетом А', null],
  ]);
  // Index 10 is past the ten written words, so it falls back to a numeral.
  expect([0, 9, 10].map(ordinalPlace)).toEqual(['первым', 'десятым', '11-м']);
});
