import { loadItemFills, type LoadItem, muscleLoads } from '@/active-workout/load/muscleLoads';
import { darkColors } from '@/foundation/theme/palettes';
import type { IntensityLevel } from '@/records/workoutRecords';
import { sampleExercise } from '@/training-data/workout/workoutSamples';

function item(muscles: string, sets: number, level: IntensityLevel | null = null): LoadItem {
  const [primary_muscle = '', ...secondary_muscles] = muscles.split(' ');
  return {
    exercise: sampleExercise(muscles, 'weight_reps', { primary_muscle, secondary_muscles }),
    sets,
    level,
  };
}

const rows = (items: LoadItem[]) =>
  muscleLoads(items).map(({ muscle, sets, level }) => [muscle, sets, level].join(' ').trim());

test('a main muscle shows only what it got as such, the figure shows everything', () => {
  const items = [item('chest triceps front_delts', 4, 'heavy'), item('triceps', 3, 'light')];
  expect(rows(items)).toEqual(['chest 4 heavy', 'triceps 3 light', 'front_delts 4 heavy']);
  expect(loadItemFills(items, darkColors)).toEqual({
    chest: darkColors.loadHeavy,
    triceps: darkColors.loadHeavy,
    front_delts: darkColors.loadHeavy,
  });
});

test('the most sets come first, and equals as they were done', () => {
  const items = [
    item('lats biceps cardio', 3, 'light'),
    item('quads glutes', 3),
    item('chest', 4, 'medium'),
    item('lats', 1, 'heavy'),
    item('cardio', 9, 'heavy'),
    { exercise: null, sets: 5, level: 'heavy' } as const,
  ];
  expect(rows(items)).toEqual([
    'lats 4 heavy',
    'chest 4 medium',
    'quads 3',
    'biceps 3 light',
    'glutes 3',
  ]);
  expect(Object.keys(loadItemFills(items, darkColors)).sort()).toEqual(['biceps', 'chest', 'lats']);
});
