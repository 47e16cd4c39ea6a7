import { useEverySecond } from '@/foundation/useEverySecond';

/** What `resultOf` makes of the whole seconds since the rest began, at least 0. */
export function useElapsedRest<R>(startedAt: number, resultOf: (seconds: number) => R): R {
  return useEverySecond(() => resultOf(Math.max(0, Math.floor((Date.now() - startedAt) / 1000))));
}
