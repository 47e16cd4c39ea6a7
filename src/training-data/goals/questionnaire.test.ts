import { parseDecimal } from '@/foundation/language/russian';
import {
  buildPreferences,
  daysPerWeekFromGoal,
  equipmentFromApi,
  equipmentToApi,
  formatDecimal,
  goalForDays,
  goalsSummary,
  normalizeDays,
  normalizeGoals,
} from '@/training-data/goals/questionnaire';

test('goals: one main goal, the first of the list, then the others in their order', () => {
  const goals = ['sport', 'strength', 'muscle', 'fitness'];
  expect(normalizeGoals(goals)).toEqual(['strength', 'fitness', 'sport']);
  const summaries = [
    ['fitness'],
    ['sport', 'strength'],
    ['muscle', 'sport', 'fitness'],
    ['fitness', 'sport'],
    ['x'],
  ];
  expect(summaries.map(goalsSummary)).toEqual([
    'Поддерживать форму',
    'Сила + спорт',
    'Масса + форма, спорт',
    'Форма, спорт',
    null,
  ]);
});

test.each([
  [[], ['bodyweight'], []],
  [['rope'], ['bodyweight'], []],
  [['pullup'], ['bodyweight', 'pullup'], ['pullup']],
  [
    ['dumbbell', 'pullup'],
    ['dumbbell', 'bodyweight', 'pullup'],
    ['dumbbell', 'pullup'],
  ],
  [
    ['pullup', 'dumbbell', 'band'],
    ['dumbbell', 'bodyweight', 'band'],
    ['dumbbell', 'pullup', 'band'],
  ],
  [
    ['pullup', 'kettlebell'],
    ['bodyweight', 'kettlebell'],
    ['pullup', 'kettlebell'],
  ],
])('equipment %p is sent as %p and read back', (items, tokens, back) => {
  expect(equipmentToApi(items)).toEqual(tokens);
  expect(equipmentFromApi(tokens)).toEqual(back);
});

test('days and numbers', () => {
  expect([0, 2.5, 7].map(daysPerWeekFromGoal)).toEqual([1, 3, 5]);
  expect(normalizeDays([5, 1, 5, 8, 2.5, 0])).toEqual([1, 5]);
  expect([goalForDays(3, [1]), goalForDays(3, [1, 2, 3, 4, 5, 6])]).toEqual([3, 5]);
  expect([180, 72.54].map(formatDecimal)).toEqual(['180', '72,5']);
  expect([' 72,5 ', '', 'x'].map(parseDecimal)).toEqual([72.5, null, null]);
});

test('a save sends what was answered and keeps the rest', () => {
  const current = {
    experience: 'competitive',
    goals: ['muscle', 'sport'],
    onboarding_completed: true,
  };
  expect(buildPreferences(current, { equipment: [] }, false)).toEqual({
    experience: 'competitive',
    main_goal: 'muscle',
    goals: ['sport'],
    equipment: ['bodyweight'],
    focus_muscles: [],
    onboarding_completed: true,
  });
  const answered = buildPreferences(
    {},
    { weekGoal: 5, trainingDays: [], experience: 'mid' },
    false,
  );
  expect(answered).toMatchObject({
    days_per_week: 5,
    training_days: [],
    experience: 'intermediate',
  });
});
