import { formatClock } from '@/training-data/trainingMath';
import { useNow } from '@/workout-ui/useWorkoutStyles';

/** "12:05", counted on every second. */
export function useElapsed(startedAt: string): string {
  return formatClock((useNow() - Date.parse(startedAt)) / 1000);
}
