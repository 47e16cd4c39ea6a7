import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { recordBarsOf, createMaximaLookup } from '@/training-data/workout/knownMaxima';
import { serverInfo } from '@/training-data/workout/serverWorkout';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const catalogById = new Map([['bench', sampleExercise('Жим')]]);
const entryOf = (id: string, kg: number) =>
  sampleEntry(id, '', {
    exercise_id: 'bench',
    sets: [sampleSet(id, { actual_weight_kg: kg, actual_reps: 1, completed_at: DONE_AT })],
  });
const on = (day: number) => `2024-05-${10 + day}T10:00:00.000Z`;
/** A workout of this day in which the bench was lifted with these weights, one entry each. */
const lifted = (day: number, ...kg: number[]) =>
  sampleWorkout(
    kg.map((one, index) => entryOf(`${day} ${index}`, one)),
    { id: `${day} ${kg.join()}`, status: 'done', started_at: on(day), finished_at: on(day) },
  );

/**
 * On the server, newest first: 80 kg on the second day, twice at the same time, 100 kg on the sixth,
 * and 110 kg typed in since.
 */
const stored = [
  { id: 'c', day: 6, reference_one_rm_kg: 80, record_one_rm_kg: 80 },
  { id: 'b', day: 2, reference_one_rm_kg: 80, record_one_rm_kg: 80 },
  { id: 'a', day: 2, reference_one_rm_kg: null, record_one_rm_kg: null },
];
const bars = (workout: LocalWorkout, ...uploads: LocalWorkout[]) => {
  const maximaFor = createMaximaLookup({
    serverRows: stored.map(
      ({ id, day }) => ({ id, status: 'done', started_at: on(day) }) as WorkoutListItem,
    ),
    uploads,
    catalogById,
    oneRms: { bench: 110 },
    recordBars: { bench: 110 },
    cachedWorkout: row => {
      const maxima = stored.find(({ id }) => id === row.id);
      return {
        exercises: [{ ...sampleEntry('a'), exercise_id: 'bench', ...maxima }],
      } as WorkoutDetail;
    },
  });
  return recordBarsOf(workout, catalogById, maximaFor(workout));
};

test.each<[string, LocalWorkout, LocalWorkout[], (number | null)[]]>([
  ['today, by the maximum of today', lifted(9, 90), [], [110]],
  ['before all others, by none', lifted(1, 90), [], [null]],
  ['between two others, by the maximum of then', lifted(4, 90), [], [80]],
  ['after one that waits for its upload, by that', lifted(9, 90), [lifted(8, 120)], [120]],
  ['before one that waits, not by that', lifted(7, 90), [lifted(8, 120)], [110]],
  ['twice, by its own record', lifted(4, 90, 85, 95), [], [80, 90, 90]],
])('an exercise done %s', (_, workout, uploads, expected) => {
  expect(bars(workout, ...uploads)).toEqual(expected);
});

test('of equal starts the workout that was queued first comes first', () => {
  const [first, second] = [lifted(9, 130), lifted(9, 120)];
  expect([bars(first, first, second), bars(second, first, second)]).toEqual([[110], [130]]);
});

test("the server's answer for a plan doesn't know what was done since without a signal", () => {
  const [entry] = lifted(9, 90).exercises;
  if (!entry) throw new Error('no entry');
  const server = serverInfo({ ...entry, reference_one_rm_kg: 100, record_one_rm_kg: 105 });
  const begun = { ...lifted(9, 90), exercises: [{ ...entry, server }] };
  expect([bars(begun), bars(begun, lifted(8, 120))]).toEqual([[105], [120]]);
});
