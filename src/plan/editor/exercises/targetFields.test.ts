import { setUnitSystem } from '@/foundation/language/units';
import { draftValue, steppedValue, targetFields } from '@/plan/editor/exercises/targetFields';
import type { ExerciseKind, SetRecord } from '@/records/workoutRecords';
import { planSet } from '@/training-data/planEntries';
import { sampleEntry, sampleExercise } from '@/training-data/workout/workoutSamples';

test.each([
  ['7,5', 7.5],
  [' 7.5 ', 7.5],
  ['1200', 1000],
  ['', null],
  ['1,2,3', undefined],
])('a typed "%s" is taken as %s', (text, value) => {
  expect(draftValue(text, { min: 0, max: 1000, nullable: true })).toBe(value);
});

test('what cannot be empty keeps its value, and no press leaves the range', () => {
  const sets = { min: 1, max: 12 };
  expect(draftValue('', sets)).toBeUndefined();
  expect(draftValue('0', sets)).toBe(1);
  expect(steppedValue(12, 1, 1, sets)).toBe(12);
  expect(steppedValue(null, 1, 2.5, { min: 0, max: 1000 })).toBe(0);
  expect(steppedValue(62, 1, 2.5, { min: 0, max: 1000 })).toBe(64.5);
});

const twoSets = (targets: Partial<SetRecord>) =>
  sampleEntry('a', '', { sets: [planSet(1, targets), planSet(2, targets)] });

function typed(kind: ExerciseKind, targets: Partial<SetRecord>, label: string, text: string) {
  const entry = twoSets(targets);
  const fields = targetFields(entry, sampleExercise('Жим', kind), {
    weightStep: 2.5,
    noWeight: false,
  });
  const field = fields.find(one => one.label === label);
  const value = field && draftValue(text, field);
  return (value === undefined ? entry : field?.change(value))?.sets[1];
}

const RANGE = { target_reps_min: 8, target_reps_max: 12 };

test.each([
  ['weight_reps', RANGE, 'Повторы от', '20', { target_reps_min: 20, target_reps_max: 20 }],
  ['weight_reps', RANGE, 'Повторы до', '5', { target_reps_min: 5, target_reps_max: 5 }],
  ['weight_reps', RANGE, 'Повторы до', '9,5', { target_reps_max: 10, actual_reps: 10 }],
  ['weight_reps', RANGE, 'Вес, кг', '80', { target_weight_kg: 80, actual_weight_kg: 80 }],
  ['weight_reps', { target_weight_kg: 60 }, 'Вес, кг', '', { target_weight_kg: null }],
  ['weight_reps', { target_weight_kg: 60 }, 'Вес, кг', '62,5кг', { target_weight_kg: 60 }],
  ['time', {}, 'Время, мин', '1,25', { target_duration_s: 75 }],
  ['time', {}, 'Время, мин', '1:20', { target_duration_s: 80 }],
  ['time', { target_duration_s: 600 }, 'Время, мин', '90 сек', { target_duration_s: 600 }],
  ['distance_time', {}, 'Дистанция, км', '3', { target_distance_m: 3000 }],
] as const)('%s with %j: "%s" %s', (kind, targets, label, value, set) => {
  expect(typed(kind, targets, label, value)).toMatchObject(set);
});

test('a press goes on from the very time that was typed', () => {
  const plank = sampleExercise('Планка', 'time');
  const options = { weightStep: 2.5, noWeight: false };
  const [, minutes] = targetFields(twoSets({ target_duration_s: 80 }), plank, options);
  const next = minutes && steppedValue(minutes.value, 1, minutes.step, minutes);
  expect(minutes?.change(next ?? null).sets[0]?.target_duration_s).toBe(140);
});

test('in pounds and miles', () => {
  setUnitSystem('imperial');
  expect(typed('weight_reps', {}, 'Вес, lb', '2205')?.target_weight_kg).toBe(1000);
  expect(typed('distance_time', {}, 'Дистанция, mi', '3')?.target_distance_m).toBe(4828);
  setUnitSystem('metric');
});
