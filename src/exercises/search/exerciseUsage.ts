import { DAY_MS } from '@/foundation/language/days';
import type { WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';

interface UsageRecord {
  /** Workouts in which the exercise has a completed set. */
  count: number;
  /** Its latest completed set, in epoch milliseconds. */
  lastAt: number;
}

export type ExerciseUsage = ReadonlyMap<string, UsageRecord>;

const MAX_BOOST = 5;
const RECENT_DAYS = 30;

const NEVER: UsageRecord = { count: 0, lastAt: 0 };

function instant(text: string | null | undefined, otherwise: number): number {
  const time = text ? Date.parse(text) : Number.NaN;
  return Number.isNaN(time) ? otherwise : time;
}

function lastSetAt({ sets }: WorkoutExerciseRecord, workoutAt: number): number | null {
  const times = (sets ?? []).flatMap(({ completed_at }) =>
    completed_at ? instant(completed_at, workoutAt) : [],
  );
  return times.length > 0 ? Math.max(...times) : null;
}

/** Workouts without details are skipped. */
export function buildExerciseUsage(
  workouts: readonly (WorkoutDetail | null | undefined)[],
): ExerciseUsage {
  const usage = new Map<string, UsageRecord>();
  for (const workout of workouts) {
    if (!workout?.exercises) continue;
    const workoutAt = instant(workout.finished_at ?? workout.started_at, 0);
    const done = new Map<string, number>();
    for (const entry of workout.exercises) {
      const at = lastSetAt(entry, workoutAt);
      const known = done.get(entry.exercise_id) ?? -Infinity;
      if (at !== null) done.set(entry.exercise_id, Math.max(known, at));
    }
    for (const [exerciseId, at] of done) {
      const { count, lastAt } = usage.get(exerciseId) ?? NEVER;
      usage.set(exerciseId, { count: count + 1, lastAt: Math.max(lastAt, at) });
    }
  }
  return usage;
}

/** What regular and recent use adds to a score. */
export function usageBoost(usage: UsageRecord | undefined, now: number): number {
  if (!usage || usage.count <= 0) return 0;
  const days = (now - usage.lastAt) / DAY_MS;
  const recency = days >= 0 && days < RECENT_DAYS ? 1 - days / RECENT_DAYS : 0;
  return Math.min(MAX_BOOST, 2 * Math.log2(1 + usage.count)) + recency;
}

/** More uses first, then the later use. */
export function compareByUsage(a: UsageRecord = NEVER, b: UsageRecord = NEVER): number {
  return b.count - a.count || b.lastAt - a.lastAt;
}
