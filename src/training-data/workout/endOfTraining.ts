import type { LocalWorkout } from '@/records/workoutTypes';

/** Nobody rests that long between two sets. */
const FORGOTTEN_MS = 4 * 60 * 60 * 1000;

/**
 * When a workout ends that is finished now. One that was forgotten ended with its last set: it must
 * not last for days, nor count for another week.
 */
export function endOfTraining({ exercises }: Pick<LocalWorkout, 'exercises'>, now: number): number {
  const done = exercises.flatMap(({ sets }) =>
    sets.flatMap(set => (set.completed_at ? Date.parse(set.completed_at) : [])),
  );
  const last = Math.max(...done);
  return now - last > FORGOTTEN_MS && done.length > 0 ? last : now;
}
