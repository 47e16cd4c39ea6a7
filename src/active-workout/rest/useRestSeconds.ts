import { useNow } from '@/workout-ui/useWorkoutStyles';

/** Whole seconds since the rest began, counted on; a clock set back gives none. */
export function useRestSeconds(startedAt: number): number {
  return Math.max(0, Math.floor((useNow() - startedAt) / 1000));
}
