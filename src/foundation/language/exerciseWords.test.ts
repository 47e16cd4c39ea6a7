import {
  captionMuscles,
  equipmentText,
  exerciseMeta,
  muscleFilters,
  muscleLabels,
  regionOf,
  usesReps,
} from '@/foundation/language/exerciseWords';
import { NBSP } from '@/foundation/language/russian';

test('an exercise names its muscles once, the primary one first', () => {
  const press = {
    primary_muscle: 'chest',
    secondary_muscles: ['triceps', 'front_delts', 'chest', 'cardio', 'triceps', 'abs'],
    equipment: 'barbell',
  };
  expect(captionMuscles(press)).toEqual(['chest', 'triceps', 'front_delts', 'abs']);
  expect(exerciseMeta(press)).toBe(`Грудь, Трицепс, Передние${NBSP}дельты · Штанга`);
  expect(captionMuscles({ ...press, primary_muscle: 'cardio' })).toEqual(['cardio']);
});

test('the body weight is told with what is added to it', () => {
  const text = (kind: string) => equipmentText({ equipment: 'bodyweight', kind });
  expect(text('bodyweight_reps')).toBe(`Свой${NBSP}вес`);
  expect(text('weighted_bodyweight')).toBe(`Свой${NBSP}вес + отягощение`);
  expect(text('assisted_bodyweight')).toBe(`Свой${NBSP}вес − противовес`);
});

test('codes that the app does not know do no harm', () => {
  expect([equipmentText({ equipment: 'constructor' }), regionOf('tail'), usesReps(null)]).toEqual([
    '',
    'all',
    true,
  ]);
});

test('every muscle has exactly one filter chip', () => {
  const filed = muscleFilters.flatMap(filter => filter.muscles);
  expect(filed.toSorted()).toEqual(Object.keys(muscleLabels).toSorted());
});
