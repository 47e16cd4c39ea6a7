import { useEverySecond } from '@/foundation/useEverySecond';

/** What `resultOf` makes of the whole seconds since the rest began; a clock set back gives none. */
export function useRestSeconds<R>(startedAt: number, resultOf: (seconds: number) => R): R {
  return useEverySecond(() => resultOf(Math.max(0, Math.floor((Date.now() - startedAt) / 1000))));
}
