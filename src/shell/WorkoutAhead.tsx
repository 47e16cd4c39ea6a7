import { Activity, type ComponentType, useEffect, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { LocalWorkout } from '@/records/workoutTypes';
import { loadOtherScreens } from '@/shell/screens/otherScreensService';
import { newExercise, newWorkout } from '@/training-data/workout/localWorkout';

const AFTER_MS = 1000;
const FOR_MS = 2000;

interface Preview {
  Picker: ComponentType;
  Screen: ComponentType<{ workout: LocalWorkout }>;
  workout: LocalWorkout;
}

/**
 * Draws a running workout and the choice of exercises out of sight and drops them again, while
 * nobody waits: a browser runs code that it has run before in half the time, and the first workout
 * opens as quickly as the later ones.
 */
export function WorkoutAhead() {
  const exerciseId = useWorkout(({ ready, active, catalog }) =>
    ready && !active ? catalog[0]?.id : undefined,
  );
  const [preview, setPreview] = useState<Preview | null>(null);
  const [wasDrawn, setDrawn] = useState(false);
  const isDue = exerciseId !== undefined && !wasDrawn;

  useEffect(() => {
    if (!isDue) return undefined;
    let isOver = false;
    const begin = setTimeout(async () => {
      const { workoutScreens } = await loadOtherScreens();
      if (isOver) return;
      setPreview({
        ...workoutScreens(),
        workout: { ...newWorkout(''), exercises: [newExercise(exerciseId, 0)] },
      });
    }, AFTER_MS);
    const end = setTimeout(() => setDrawn(true), AFTER_MS + FOR_MS);
    return () => {
      isOver = true;
      clearTimeout(begin);
      clearTimeout(end);
      setPreview(null);
    };
  }, [isDue, exerciseId]);

  return (
    preview && (
      <Activity mode="hidden">
        <preview.Screen workout={preview.workout} />
        <preview.Picker />
      </Activity>
    )
  );
}
