import { DAY_MS, type WorkoutTimes } from '@/foundation/language/days';
import { muscleFilters } from '@/foundation/language/exerciseWords';
import { sortedNewestFirst } from '@/foundation/language/planDays';
import type {
  Catalog,
  ExerciseKind,
  OneRmEntry,
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
} from '@/records/workoutRecords';
import { countedWorkouts, isDoneWorkingSet } from '@/training-data/recovery';
import { sortedByPosition } from '@/training-data/sortedByPosition';
import { estimateOneRm } from '@/training-data/trainingMath';
import { doneWorkouts, workoutDate } from '@/training-data/weekStreak';

export const STRENGTH_WINDOW_DAYS = 56;
export const STRENGTH_WINDOW_WEEKS = 8;
/** For callers of `recentDoneWorkouts`. */
export const STRENGTH_MAX_REQUESTS = 32;
export const STRENGTH_MAX_CANDIDATES = 16;
/** The most that `strengthWorkouts` gives. */
export const MAX_STRENGTH_WORKOUTS = 40;

type BodyGroup = 'arm' | 'trunk' | 'leg';
export const GROUPS: readonly BodyGroup[] = ['arm', 'trunk', 'leg'];
export const groupLabels: Readonly<Record<BodyGroup, string>> = {
  arm: 'Руки',
  trunk: 'Корпус',
  leg: 'Ноги',
};

export type GroupTotals = Record<BodyGroup, { workouts: number; volume: number }>;

export interface StrengthSet {
  weight: number;
  reps: number;
  /** Estimated one-rep maximum, kg. */
  e1rm: number | null;
  record: boolean;
  best: boolean;
}

/** What one workout brought for one exercise. */
export interface ExerciseSession {
  workoutId: string;
  date: Date;
  sets: StrengthSet[];
  best: number;
  bestSet: StrengthSet;
  record: boolean;
}

export interface StrengthGrowth {
  start: number;
  end: number;
  delta: number;
  /** False when there is no earlier value to compare with. */
  baseline: boolean;
  since: Date;
}

export interface TrendPoint {
  t: number;
  y: number;
  record: boolean;
}

type OneRms = Readonly<Record<string, number | null>>;

/** Only an own property counts, because the id of an exercise may be any text, even "constructor". */
export const isOneRmKnown = (oneRms: OneRms, id: string): boolean =>
  Object.hasOwn(oneRms, id) && oneRms[id] !== null;

/** The newest workouts in which something may have been lifted. */
export const strengthWorkouts = <T extends WorkoutTimes & { status: string; volume_kg?: number }>(
  workouts: readonly T[],
  now = new Date(),
): T[] =>
  countedWorkouts(
    workouts.filter(workout => workout.volume_kg !== 0),
    STRENGTH_WINDOW_DAYS,
    MAX_STRENGTH_WORKOUTS,
    now,
  );

/** Warm-ups count: they were lifted too. */
export function setTonnage(kind: ExerciseKind, set: SetRecord): number {
  if (kind !== 'weight_reps' || !set.completed_at) return 0;
  return (set.actual_weight_kg ?? 0) * (set.actual_reps ?? 0);
}

/** The shoulders belong to the trunk. */
export function groupOfMuscle(muscle: string): BodyGroup | null {
  const filter = muscleFilters.find(({ muscles }) => muscles.includes(muscle));
  if (!filter || filter.region === 'all') return null;
  if (filter.region === 'legs') return 'leg';
  return filter.id === 'arms' ? 'arm' : 'trunk';
}

/** Pass done workouts; each counts once for every group that it worked. */
export function groupSummary(workouts: readonly WorkoutDetail[], catalogById: Catalog) {
  const totals: GroupTotals = {
    arm: { workouts: 0, volume: 0 },
    trunk: { workouts: 0, volume: 0 },
    leg: { workouts: 0, volume: 0 },
  };
  for (const workout of workouts) {
    const worked = new Set<BodyGroup>();
    for (const entry of workout.exercises ?? []) {
      const exercise = catalogById.get(entry.exercise_id);
      const group = exercise && groupOfMuscle(exercise.primary_muscle);
      if (!group) continue;
      for (const set of entry.sets ?? []) {
        totals[group].volume += setTonnage(exercise.kind, set);
        if (isDoneWorkingSet(set)) worked.add(group);
      }
    }
    for (const group of worked) totals[group].workouts += 1;
  }
  return totals;
}

/** Exercises with a one-rep maximum, those trained last in front. */
export function oneRmCandidates(
  oneRms: OneRms,
  workouts: readonly WorkoutDetail[],
  n: number,
): string[] {
  const trained = sortedNewestFirst(workouts)
    .flatMap(workout => workout.exercises ?? [])
    .map(entry => entry.exercise_id)
    .filter(id => isOneRmKnown(oneRms, id));
  return [...new Set([...trained, ...Object.keys(oneRms)])].slice(0, n);
}

function strengthSets(entry: WorkoutExerciseRecord): StrengthSet[] {
  return sortedByPosition(entry.sets)
    .filter(isDoneWorkingSet)
    .flatMap(set => {
      const { actual_weight_kg: weight, actual_reps: reps } = set;
      if (!weight || !reps) return [];
      const e1rm = set.estimated_one_rm_kg ?? estimateOneRm(weight, reps);
      return { weight, reps, e1rm, record: Boolean(set.is_record), best: Boolean(set.is_best) };
    });
}

/** Exercise id → its sessions, oldest first; an exercise that the catalogue lacks is taken. */
export function exerciseSessions(
  workouts: readonly WorkoutDetail[],
  catalogById: Catalog,
): Map<string, ExerciseSession[]> {
  const sessions = new Map<string, ExerciseSession[]>();
  for (const workout of doneWorkouts(workouts)) {
    const date = workoutDate(workout);
    const entries = sortedByPosition(workout.exercises);
    for (const id of new Set(entries.map(entry => entry.exercise_id))) {
      if ((catalogById.get(id)?.kind ?? 'weight_reps') !== 'weight_reps') continue;
      // An exercise that was taken up again is still one result.
      const sets = entries.filter(entry => entry.exercise_id === id).flatMap(strengthSets);
      const [bestSet] = [...sets].sort((a, b) => (b.e1rm ?? 0) - (a.e1rm ?? 0));
      if (!bestSet) continue;
      const list = sessions.get(id) ?? [];
      sessions.set(id, list);
      list.push({
        workoutId: workout.id,
        date,
        sets,
        best: bestSet.e1rm ?? 0,
        bestSet,
        record: sets.some(set => set.record),
      });
    }
  }
  // Turned round first: of equal starts, the workouts have the one first that was stored last.
  for (const list of sessions.values()) {
    list.reverse().sort((a, b) => a.date.getTime() - b.date.getTime());
  }
  return sessions;
}

export function windowStart(now = new Date()): Date {
  return new Date(now.getTime() - STRENGTH_WINDOW_DAYS * DAY_MS);
}

/** The computed entries, parted at `since`; values typed in by hand say nothing about growth. */
function partedHistory(history: readonly OneRmEntry[] | null | undefined, since: Date) {
  const entries = (history ?? []).filter(entry => entry.source !== 'manual');
  const at = entries.findLastIndex(entry => new Date(entry.recorded_at) < since);
  return { before: entries[at], after: entries.slice(at + 1), last: entries.at(-1) };
}

export function growthOf(
  history: readonly OneRmEntry[] | null | undefined,
  since: Date,
): StrengthGrowth | null {
  const { before, after, last } = partedHistory(history, since);
  const first = before ?? after[0];
  if (!first || !last) return null;
  const start = first.one_rm_kg;
  const end = last.one_rm_kg;
  return {
    start,
    end,
    // A tiny loss must not end as −0.
    delta: Math.round((end - start) * 10) / 10 + 0,
    baseline: Boolean(before) || after.length > 1,
    since: before ? since : new Date(first.recorded_at),
  };
}

/** The results of the workouts when there are at least two; otherwise the history since `since`. */
export function trendPoints(
  sessions: readonly ExerciseSession[] | null | undefined,
  history: readonly OneRmEntry[] | null | undefined,
  since: Date,
): TrendPoint[] {
  if (sessions && sessions.length > 1) {
    return sessions.map(({ date, best, record }) => ({ t: date.getTime(), y: best, record }));
  }
  const { before, after } = partedHistory(history, since);
  const points = after.map(entry => ({
    t: Date.parse(entry.recorded_at),
    y: entry.one_rm_kg,
    record: false,
  }));
  if (before) points.unshift({ t: since.getTime(), y: before.one_rm_kg, record: false });
  return points;
}

/**
 * The first `n` exercises with a one-rep maximum, the one trained last in front. Unless the sessions
 * are the `whole` of their time, those without one may have grown too.
 */
export function strengthCandidates(
  sessions: ReadonlyMap<string, readonly ExerciseSession[]>,
  oneRms: OneRms,
  n = STRENGTH_MAX_CANDIDATES,
  whole = true,
): string[] {
  const latest = (id: string) => sessions.get(id)?.at(-1)?.date.getTime() ?? 0;
  return [...new Set([...sessions.keys(), ...(whole ? [] : Object.keys(oneRms))])]
    .filter(id => isOneRmKnown(oneRms, id))
    .sort((a, b) => latest(b) - latest(a))
    .slice(0, n);
}
