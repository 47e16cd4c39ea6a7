import { withTakenBack } from '@/engine/takenBack';
import type { LocalWorkout } from '@/engine/workoutTypes';

/**
 * What an undo brings back may be missing on the server only because this phone has sent its
 * removal: noted, it doesn't count as removed by somebody else.
 */
export function withReturned(before: LocalWorkout, after: LocalWorkout): LocalWorkout {
  const { takenBack } = withTakenBack(after, before);
  return takenBack ? { ...after, takenBack: { ...takenBack, ...after.takenBack } } : after;
}
