import { performance } from 'node:perf_hooks';

/** Milliseconds of the fastest of many runs, the one that nothing disturbed; they take turns, so that a busy machine slows all of them. */
export function fastestTimes(runs: readonly (() => unknown)[], forMs: number): number[] {
  const best = runs.map(() => Infinity);
  const end = performance.now() + forMs;
  while (performance.now() < end) {
    runs.forEach((run, index) => {
      const start = performance.now();
      run();
      best[index] = Math.min(best[index] ?? Infinity, performance.now() - start);
    });
  }
  return best;
}

export const median = (values: readonly number[]): number =>
  Float64Array.from(values).sort()[Math.floor(values.length / 2)] ?? NaN;
