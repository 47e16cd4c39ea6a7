import { lastText, lastSetsOf, setsText } from '@/home/nextWorkoutTexts';
import { goalLine } from '@/plan/calendar/calendarTexts';
import type { ExerciseKind, SetRecord, WorkoutExerciseRecord } from '@/records/workoutRecords';

const entry = (sets: Partial<SetRecord>[], more: Partial<WorkoutExerciseRecord> = {}) =>
  ({ id: 'a', exercise_id: 'a', sets, ...more }) as WorkoutExerciseRecord;
const plain = (text: string) => text.replaceAll('\u00A0', ' ');

const target = { target_weight_kg: 80, target_reps_min: 6, target_reps_max: 8 };
const lighter = { ...target, target_weight_kg: 70 };
const done = { completed_at: '2024-05-15T10:00:00Z', actual_weight_kg: 75, actual_reps: 7 };

test.each<[string, WorkoutExerciseRecord, ExerciseKind, boolean]>([
  ['4 × 8 × 80 кг', entry([lighter, target, lighter, lighter]), 'weight_reps', false],
  ['1 × 8 × 70 кг', entry([{ ...target, set_type: 'warmup' }, lighter]), 'weight_reps', false],
  ['1 × 7 × 75 кг', entry([{ ...target, ...done }, target]), 'weight_reps', true],
  ['2 × 8', entry([target, target]), 'bodyweight_reps', false],
  ['3 × 10', entry([], { planned_sets: 3, target_reps_max: 10 }), 'weight_reps', false],
  [
    '3 мин · 1,5 км',
    entry([{ target_duration_s: 100, target_distance_m: 1500 }, { target_duration_s: 70 }]),
    'distance_time',
    false,
  ],
  ['45 с', entry([{ target_duration_s: 25 }, { target_duration_s: 20 }]), 'time', false],
  ['—', entry([{}]), 'time', false],
])('an exercise reads %s', (text, exercise, kind, repeat) => {
  expect(plain(setsText(exercise, kind, repeat))).toBe(text);
});

test('what was done last time', () => {
  const none = { weight_kg: null, reps: null, duration_s: null, distance_m: null };
  const sets = [
    { ...none, weight_kg: 50, reps: 12 },
    { ...none, weight_kg: 60, reps: 8 },
  ];
  expect(plain(lastText({ sets }, 'weight_reps'))).toBe('в прошлый раз 60 × 8');
  expect(plain(lastText({ sets }, 'bodyweight_reps'))).toBe('в прошлый раз 12 повт.');
  expect(lastText({ sets: [] }, 'weight_reps')).toBe('впервые');

  // The server has looked through the whole history; the phone alone can't say "never".
  const known = (previous_sets?: []) => lastSetsOf(entry([], { previous_sets }), new Map(), false);
  expect([known([]), known()]).toEqual([{ sets: [] }, undefined]);
});

test('the goal of the week', () => {
  expect([goalLine(4, 3, 1), goalLine(1, 3, 2), goalLine(1, 3, 0)]).toEqual([
    'цель недели выполнена',
    'цель недели · ещё 2 запланированы',
    'цель недели · осталось 2',
  ]);
});
