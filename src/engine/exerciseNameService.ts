import { workoutService } from '@/engine/workoutService';

/** Names an exercise behind what is told of it: " «Жим лёжа»", or nothing while the open diary's catalogue lacks it. */
export function quotedExercise(exerciseId: string): string {
  const exercise = workoutService.store.get().catalogById.get(exerciseId);
  return exercise ? ` «${exercise.name}»` : '';
}
