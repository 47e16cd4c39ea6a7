import { getWorkoutWorkoutsWorkoutIdGet } from '@/api/operations';
import { DAY_MS } from '@/foundation/language/days';
import { phoneCopies } from '@/foundation/store/phoneCopyStore';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type {
  LastDone,
  PreviousSet,
  WorkoutDetail,
  WorkoutListItem,
} from '@/records/workoutRecords';
import { inOrder } from '@/training-data/inOrder';
import { previousSet } from '@/training-data/lastTimes';
import { recentDoneWorkouts } from '@/training-data/recovery';
import { workoutDate } from '@/training-data/weekStreak';

const KEPT_DONE = 40;
const KEPT_PLAN_DAYS = 7;
/** In effect no limit. */
const EVER_DAYS = 100_000;

type Items = readonly WorkoutListItem[];

const versionOf = ({ id, updated_at }: Pick<WorkoutListItem, 'id' | 'updated_at'>) =>
  `${id}@${updated_at}`;

/** The workouts whose details stay on the phone: recent and coming plans, and the newest done ones. */
export function workoutsToKeep(items: Items, now = new Date()): WorkoutListItem[] {
  const since = now.getTime() - KEPT_PLAN_DAYS * DAY_MS;
  const open = items.filter(item => item.status !== 'done' && workoutDate(item).getTime() >= since);
  return [...open, ...recentDoneWorkouts(items, EVER_DAYS, KEPT_DONE, now)];
}

/** Whole workouts, each asked from the server once per version and kept on the phone. */
export function createWorkoutDetails(
  disk: Disk,
  fetchDetail: (workoutId: string) => Promise<WorkoutDetail>,
) {
  const copies = phoneCopies<WorkoutDetail>(disk, 'vandelorix.workout.detail.v1.');
  const details = new Map<string, WorkoutDetail>();
  const running = new Map<string, Promise<WorkoutDetail>>();
  const primed = new Map<string, string>();
  const newestDone = new WeakMap<Items, WorkoutListItem[]>();

  async function load(item: WorkoutListItem): Promise<WorkoutDetail> {
    const copy = await copies.read(`${item.profile_id}.${item.id}`);
    if (copy?.updated_at === item.updated_at) {
      details.set(versionOf(item), copy);
      return copy;
    }
    try {
      const detail = await fetchDetail(item.id);
      // A public network's sign-in page also answers with success.
      if (detail?.id !== item.id) throw new Error('Not the workout asked for');
      details.set(versionOf(item), detail);
      void copies.write(`${detail.profile_id}.${detail.id}`, detail);
      return detail;
    } catch (failure) {
      if (copy) return copy;
      throw failure;
    }
  }

  function loadWorkout(item: WorkoutListItem): Promise<WorkoutDetail> {
    const version = versionOf(item);
    const known = details.get(version);
    if (known) return Promise.resolve(known);
    const started = running.get(version) ?? load(item).finally(() => running.delete(version));
    running.set(version, started);
    return started;
  }

  function cachedWorkout(item: WorkoutListItem): WorkoutDetail | null {
    return details.get(versionOf(item)) ?? null;
  }

  /** Puts a workout changed on the phone where screens look, in place of its last such version. */
  async function primeWorkout(detail: WorkoutDetail): Promise<void> {
    const version = versionOf(detail);
    const last = primed.get(detail.id);
    if (last && last !== version) details.delete(last);
    details.set(version, detail);
    primed.set(detail.id, version);
    // The answer to an upload: nobody will ask for this version again, and the next start may be without a signal.
    if (!detail.seen_by_server) await copies.write(`${detail.profile_id}.${detail.id}`, detail);
  }

  async function keepWorkoutsOffline(profileId: string, items: Items): Promise<void> {
    const kept = workoutsToKeep(items);
    await Promise.allSettled(kept.map(loadWorkout));
    // A workout uploaded meanwhile is not in this list yet.
    const ids = new Set([...kept.map(item => item.id), ...primed.keys()]);
    await copies.removeOthers(`${profileId}.`, ids);
  }

  /** Fills memory from the phone, without the server. */
  async function warmWorkoutsFromPhone(items: Items): Promise<void> {
    await Promise.all(
      workoutsToKeep(items).map(async item => {
        if (cachedWorkout(item)) return;
        const copy = await copies.read(`${item.profile_id}.${item.id}`);
        if (copy?.updated_at === item.updated_at) details.set(versionOf(item), copy);
      }),
    );
  }

  /** Null: unknown yet, a workout that could tell is not in memory. Undefined: never done. */
  function localLastDone(
    history: Items,
    exerciseId: string,
    before: string | null,
  ): LastDone | null | undefined {
    const candidates = newestDone.get(history) ?? recentDoneWorkouts(history, EVER_DAYS, KEPT_DONE);
    newestDone.set(history, candidates);
    const cut = before ? Date.parse(before) : Infinity;
    for (const item of candidates) {
      const at = workoutDate(item);
      if (at.getTime() >= cut) continue;
      const detail = cachedWorkout(item);
      if (!detail) return null;
      const sets = inOrder(detail.exercises)
        .filter(entry => entry.exercise_id === exerciseId)
        .map(entry => (entry.sets ?? []).filter(set => set.completed_at))
        .find(done => done.length > 0);
      if (sets) return { at, sets: sets.map(previousSet) };
    }
    return undefined;
  }

  function localPreviousSets(
    history: Items,
    exerciseId: string,
    before: string | null,
  ): PreviousSet[] | null {
    const last = localLastDone(history, exerciseId, before);
    return last === null ? null : (last?.sets ?? []);
  }

  return {
    loadWorkout,
    cachedWorkout,
    primeWorkout,
    keepWorkoutsOffline,
    warmWorkoutsFromPhone,
    localLastDone,
    localPreviousSets,
  };
}

export const {
  loadWorkout,
  cachedWorkout,
  primeWorkout,
  keepWorkoutsOffline,
  warmWorkoutsFromPhone,
  localLastDone,
  localPreviousSets,
} = createWorkoutDetails(phoneDisk, id => getWorkoutWorkoutsWorkoutIdGet(id));
