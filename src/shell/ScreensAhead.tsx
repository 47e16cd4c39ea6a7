import { useEffect } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { searchExercises } from '@/exercises/search/exerciseSearch';
import { endFirstDrawing } from '@/platform/firstDrawing';

/** In small steps: a tap may come between any two of them. */
const STEPS: readonly (() => unknown)[] = [
  () => require('@/workout-ui/card/EntryCard'),
  () => require('@/active-workout/running/useRunningWorkout'),
  () => require('@/active-workout/ActiveWorkoutScreen'),
  () => require('@/exercise-picker/PickerList'),
  () => require('@/exercise-picker/ExercisePickerScreen'),
];

/** The first search makes the index, and takes many times as long as the next. */
const ANY_LETTER = 'а';

/** Gets ready what the first tap will need, while nobody waits: a phone runs the code of a screen only when it opens. */
export function ScreensAhead() {
  const ready = useWorkout(store => store.ready);
  const catalog = useWorkout(store => store.catalog);
  useEffect(() => {
    // The first frame after this shows the screen, the next one is free.
    if (ready) requestAnimationFrame(() => requestAnimationFrame(endFirstDrawing));
  }, [ready]);
  useEffect(
    () => (ready ? whenIdle([...STEPS, () => searchExercises(catalog, ANY_LETTER)]) : undefined),
    [ready, catalog],
  );
  return null;
}

/** Safari has no idle moments to tell of. */
const atRest: (step: () => void) => unknown =
  globalThis.requestIdleCallback ?? (step => setTimeout(step, 100));

function whenIdle(steps: readonly (() => unknown)[]): () => void {
  let left = steps;
  const next = () => {
    const [step, ...others] = left;
    left = others;
    step?.();
    if (others.length > 0) atRest(next);
  };
  atRest(next);
  return () => void (left = []);
}
