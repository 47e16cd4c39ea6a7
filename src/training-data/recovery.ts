import { DAY_MS, daysBetween } from '@/foundation/language/days';
import type { WorkoutTimes } from '@/foundation/language/days';
import { muscleLabels } from '@/foundation/language/exerciseWords';
import { sortedNewestFirst } from '@/foundation/language/planDays';
import type { Catalog, IntensityLevel, SetRecord, WorkoutDetail } from '@/records/workoutRecords';
import { DEFAULT_INTENSITY } from '@/training-data/trainingMath';
import { latestValidDate, doneWorkouts, workoutDate } from '@/training-data/weekStreak';

export const RECOVERY_WINDOW_DAYS = 14;
/** For callers of `recentDoneWorkouts`; `recoveryWorkouts` takes all. */
export const RECOVERY_MAX_REQUESTS = 10;
/** Secondary muscles get this share of an exercise's load. */
export const SECONDARY_SHARE = 0.5;
/** A muscle trained before it was ready needs this share of its remaining days in addition. */
export const FATIGUE_CARRY = 0.5;
export const MAX_RECOVERY_DAYS = 14;
/** Sets at which a session needs exactly the days of its intensity. */
export const VOLUME_REF_SETS = 3;
export const VOLUME_MIN = 0.6;
export const VOLUME_MAX = 1.3;

export interface RecoveryRow {
  muscle: string;
  name: string;
  /** Level and moment of the session that decides when the muscle is ready. */
  level: IntensityLevel | null;
  date: Date;
  /** Days from that session until ready. */
  need: number;
  passed: number;
  left: number;
  /** Days that earlier sessions added. */
  carried: number;
  /** Levels of the other sessions that still weigh in, oldest first. */
  stacked: (IntensityLevel | null)[];
  /** How many days ago each of the sessions was, oldest first. */
  sessions: number[];
}

/** One muscle's load of one calendar day; `day` is 0 today and −n for n days ago. */
interface SessionEntry {
  day: number;
  date: Date;
  level: IntensityLevel | null;
  need: number;
  share: number;
  sets: number;
}

/** Done workouts of the last `days` × 24 hours, newest first. */
export function recentDoneWorkouts<T extends WorkoutTimes & { status: string }>(
  workouts: readonly T[],
  days: number,
  max = Infinity,
  now = new Date(),
): T[] {
  return sortedNewestFirst(doneWorkouts(workouts), now.getTime() - days * DAY_MS).slice(0, max);
}

/** The recent done workouts without those that a wrong clock has dated ahead. All statistics are computed from these. */
export const countedWorkouts: typeof recentDoneWorkouts = (
  workouts,
  days,
  max,
  now = new Date(),
) => {
  const end = latestValidDate(now);
  return recentDoneWorkouts(workouts, days, Infinity, now)
    .filter(workout => workoutDate(workout) <= end)
    .slice(0, max);
};

/** All that the muscles may still rest from; a number of workouts would leave some out after many rides. */
export const recoveryWorkouts = <T extends WorkoutTimes & { status: string }>(
  workouts: readonly T[],
  now = new Date(),
): T[] => countedWorkouts(workouts, RECOVERY_WINDOW_DAYS, Infinity, now);

/** A set that counts as work; warm-ups never do. */
export function isDoneWorkingSet(set: SetRecord): boolean {
  return Boolean(set.completed_at) && set.set_type !== 'warmup';
}

export function volumeFactor(sets: number, share: number): number {
  const factor = Math.sqrt(sets / (VOLUME_REF_SETS * share));
  return Math.min(VOLUME_MAX, Math.max(VOLUME_MIN, factor));
}

/**
 * The day on which a muscle is ready, and the index of the session since which it never was. Each
 * later session came before it had recovered.
 */
export function readyDay(rows: readonly { day: number; need: number }[]) {
  let ready: number | null = null;
  let start = 0;
  for (const [index, { day, need }] of rows.entries()) {
    if (ready === null || ready <= day) {
      ready = day + need;
      start = index;
    } else {
      const carry = Math.floor(Math.min(ready - day, need) * FATIGUE_CARRY);
      ready = Math.min(Math.max(ready, day + need) + carry, day + MAX_RECOVERY_DAYS);
    }
  }
  return { ready: ready ?? 0, start };
}

/** How long each muscle worked lately still needs, the longest first. */
export function recoveryRows(
  workouts: readonly WorkoutDetail[],
  catalogById: Catalog,
  now = new Date(),
): RecoveryRow[] {
  return [...sessionsByMuscle(workouts, catalogById, now)]
    .flatMap(([muscle, days]) => recoveryRow(muscle, [...days.values()]) ?? [])
    .sort((a, b) => b.left - a.left || a.passed - b.passed);
}

/** Muscle → day → what was done there; all of a day adds up, its hardest exercise gives the need. */
function sessionsByMuscle(workouts: readonly WorkoutDetail[], catalogById: Catalog, now: Date) {
  const byMuscle = new Map<string, Map<number, SessionEntry>>();
  for (const workout of doneWorkouts(workouts)) {
    const date = workoutDate(workout);
    const day = 0 - Math.max(0, daysBetween(date, now));
    for (const entry of workout.exercises ?? []) {
      const exercise = catalogById.get(entry.exercise_id);
      const logged = (entry.sets ?? []).filter(isDoneWorkingSet).length;
      if (!exercise || exercise.primary_muscle === 'cardio' || logged === 0) continue;
      const level = entry.intensity_level ?? null;
      const days = entry.recovery_days ?? DEFAULT_INTENSITY[level ?? 'medium'].recovery_days;
      const primary = exercise.primary_muscle;
      for (const muscle of new Set([primary, ...(exercise.secondary_muscles ?? [])])) {
        if (muscle === 'cardio') continue;
        const share = muscle === primary ? 1 : SECONDARY_SHARE;
        const need = share === 1 ? days : Math.ceil(days * share);
        const ofMuscle = byMuscle.get(muscle) ?? new Map<number, SessionEntry>();
        byMuscle.set(muscle, ofMuscle);
        const old = ofMuscle.get(day);
        const harder = !old || need > old.need || (need === old.need && share > old.share);
        const sets = (old?.sets ?? 0) + logged * share;
        ofMuscle.set(day, harder ? { day, date, level, need, share, sets } : { ...old, sets });
      }
    }
  }
  return byMuscle;
}

function recoveryRow(muscle: string, entries: SessionEntry[]): RecoveryRow | null {
  const rows = entries
    .map(entry => ({
      ...entry,
      need: Math.max(1, Math.round(entry.need * volumeFactor(entry.sets, entry.share))),
    }))
    .sort((a, b) => a.day - b.day);
  const { ready, start } = readyDay(rows);
  const chain = rows.slice(start);
  const anchor = chain.reduceRight<SessionEntry | null>(
    (last, row) => (last && last.day + last.need >= row.day + row.need ? last : row),
    null,
  );
  if (!anchor) return null;
  const need = ready - anchor.day;
  const passed = 0 - anchor.day;
  return {
    muscle,
    name: muscleLabels[muscle] ?? muscle,
    level: anchor.level,
    date: anchor.date,
    need,
    passed,
    left: Math.max(0, need - passed),
    carried: need - anchor.need,
    stacked: chain.filter(row => row !== anchor).map(row => row.level),
    sessions: chain.map(row => 0 - row.day),
  };
}
