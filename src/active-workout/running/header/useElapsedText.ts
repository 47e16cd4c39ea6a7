import { useEverySecond } from '@/foundation/useEverySecond';
import { formatClock } from '@/training-data/trainingMath';

/** "12:05", counted on every second; null without a start. */
export function useElapsedText<S extends string | null>(
  startedAt: S,
): S extends null ? null : string;
export function useElapsedText(startedAt: string | null): string | null {
  return useEverySecond(
    () => startedAt && formatClock((Date.now() - Date.parse(startedAt)) / 1000),
  );
}
