import type { ComponentType } from 'react';

import { searchExercises } from '@/exercises/search/exerciseSearch';
import type { CatalogExercise } from '@/records/workoutRecords';

if (process.env.EXPO_OS === 'web') require('@/platform/browser/bringGestures');

/** In browsers the router finds its screens here: see browserRoutes. */
const routes: ((file: string) => { default: ComponentType }) | undefined =
  process.env.EXPO_OS === 'web' ? require.context('../../routes', true, /\.tsx$/) : undefined;

export const screenIn = (file: string) => routes?.(file).default;

/** The first search makes the index, and takes many times as long as the next. */
const ANY_LETTER = 'а';

/** What the first tap will need, in small steps: it may come between any two of them. */
export const FIRST_NEEDED: readonly ((catalog: readonly CatalogExercise[]) => unknown)[] = [
  () => require('@/workout-ui/card/EntryCard'),
  () => require('@/active-workout/running/useRunningWorkout'),
  () => require('@/active-workout/ActiveWorkoutScreen'),
  () => require('@/exercise-picker/PickerList'),
  () => require('@/exercise-picker/ExercisePickerScreen'),
  catalog => searchExercises(catalog, ANY_LETTER),
];

export function workoutScreens() {
  const { WorkoutPreview } = require('@/active-workout/ActiveWorkoutScreen');
  const { ExercisePickerScreen } = require('@/exercise-picker/ExercisePickerScreen');
  return { Screen: WorkoutPreview, Picker: ExercisePickerScreen };
}
