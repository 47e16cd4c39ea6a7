import {
  addDoneSet,
  forSave,
  removeSet,
  restoreSet,
  retime,
  updateSet,
} from '@/training-data/workout/pastWorkout';
import {
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const at = (hours: number, minutes = 0, day = 5) =>
  new Date(2024, 0, day, hours, minutes).toISOString();
const past = sampleWorkout(
  [
    sampleEntry('a', 'o'),
    sampleEntry('b', '', { sets: [sampleSet('b1', { completed_at: at(10) })] }),
  ],
  { status: 'done', started_at: at(9), finished_at: at(11) },
);
const catalog = new Map([['a-exercise', sampleExercise('a-exercise')]]);

test('typing the value that was lacking logs a set, nothing else does', () => {
  const change = (workout: typeof past, patch: Parameters<typeof updateSet>[3]) =>
    updateSet(workout, 'a', 'a1', patch, catalog);
  const time = (workout: typeof past) => workout.exercises[0]?.sets[0]?.completed_at;
  const weighed = change(past, { actual_weight_kg: 60 });
  expect(time(weighed)).toBeNull();
  const logged = change(weighed, { actual_reps: 8 });
  expect(time(logged)).toBe(at(11));
  expect(time(change(logged, { actual_reps: null }))).toBe(at(11));
  const opened = change(logged, { completed_at: null });
  expect(time(opened)).toBeNull();
  expect(time(change(opened, { set_type: 'warmup' }))).toBeNull();
  expect(updateSet(past, 'a', 'gone', { actual_reps: 8 }, catalog)).toBe(past);
});

test('an added set is done like the one before', () => {
  const added = addDoneSet(addDoneSet(past, 'a'), 'b');
  expect(added.exercises.map(entry => entry.sets[1]?.completed_at)).toEqual([null, at(11)]);
});

test('a correction is handed on only to sets that are not done', () => {
  const type = (workout: typeof past, entry: string, at: number, actual_weight_kg: number) => {
    const sets = workout.exercises.find(({ id }) => id === entry)?.sets;
    return updateSet(workout, entry, sets?.[at]?.id ?? '', { actual_weight_kg }, catalog);
  };
  const added = ['a', 'a', 'b', 'b'].reduce(addDoneSet, type(type(past, 'a', 0, 400), 'b', 0, 400));
  const corrected = type(type(added, 'a', 1, 40), 'b', 1, 40);
  expect(corrected.exercises.map(({ sets }) => sets.map(set => set.actual_weight_kg))).toEqual([
    [400, 40, 40],
    [400, 40, 400],
  ]);
});

test('a removed set can be put back', () => {
  const planned = sampleWorkout([sampleEntry('a', 'ooo', { planned_sets: 3 })]);
  const [, second] = planned.exercises[0]?.sets ?? [];
  const removed = removeSet(planned, 'a', 'a2');
  expect(removed.exercises[0]?.planned_sets).toBe(2);
  expect(second && restoreSet(removed, 'a', second, 1)).toEqual(planned);
  expect(second && restoreSet(planned, 'a', second, 1)).toBe(planned);
  expect(removeSet(planned, 'b', 'a2')).toBe(planned);
});

test.each([
  ['a day later', at(9, 0, 6), at(11, 0, 6), at(10, 0, 6)],
  ['ending before a completion', at(9), at(9, 30), at(9, 30)],
  ['without an end', at(12), null, at(13)],
])('%s, the completions move along', (_, start, end, completed) => {
  expect(retime(past, start, end).exercises[1]?.sets[0]?.completed_at).toBe(completed);
});

test('what is saved has no empty exercises and no gaps', () => {
  const [open, done] = past.exercises;
  const saved = forSave({
    ...past,
    exercises: [
      sampleEntry('empty', ''),
      { ...sampleEntry('b', 'oo'), planned_sets: 1 },
      open,
      done,
    ].flatMap(entry => entry ?? []),
  });
  expect(saved.exercises.map(entry => [entry.id, entry.position, entry.planned_sets])).toEqual([
    ['b', 0, 2],
    ['a', 1, undefined],
    ['b', 2, undefined],
  ]);
});
