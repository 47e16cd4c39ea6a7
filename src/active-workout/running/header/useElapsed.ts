import { useEverySecond } from '@/foundation/useEverySecond';
import { formatClock } from '@/training-data/trainingMath';

/** "12:05", counted on every second. */
export function useElapsed(startedAt: string): string {
  return useEverySecond(() => formatClock((Date.now() - Date.parse(startedAt)) / 1000));
}
