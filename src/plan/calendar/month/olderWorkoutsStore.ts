import { listWorkoutsWorkoutsGet } from '@/api/operations';
import { workoutService } from '@/engine/workoutService';
import { addDays, dayKey } from '@/foundation/language/days';
import { workoutDay } from '@/foundation/language/planDays';
import { createStore, type Store } from '@/foundation/store/store';
import { monthSpan } from '@/plan/calendar/calendarPeriod';
import type { Items, WorkoutsQuery } from '@/records/operationTypes';
import type { WorkoutListItem } from '@/records/workoutRecords';

/** A month's workouts from before the diary's list begins. */
interface OlderMonth {
  items: WorkoutListItem[];
  /** The first day of the diary's list when this month was loaded. */
  listFrom: string;
}

/** The part of the workout store that tells what was deleted on this phone. */
type Deletes = Pick<Store<{ pendingDeletes: string[] }>, 'get' | 'subscribe'>;

export const olderMonthKey = (profileId: string, month: Date): string =>
  `${profileId}|${dayKey(monthSpan(month).first)}`;

/** Months that reach further back than the diary's list, each asked from the server once. */
export function createOlderWorkouts(
  list: (query: WorkoutsQuery) => Promise<Items<WorkoutListItem>>,
  deletes: Deletes,
) {
  const store = createStore<Readonly<Record<string, OlderMonth>>>({});
  const removed: string[] = [];

  deletes.subscribe(({ pendingDeletes }, before) => {
    const ids = pendingDeletes.filter(id => !before.pendingDeletes.includes(id));
    if (ids.length === 0) return;
    removed.push(...ids);
    store.set(months => {
      const left = Object.entries(months).map(([key, { items, listFrom }]) => [
        key,
        { items: drop(items, ids), listFrom },
      ]);
      return Object.fromEntries(left) as typeof months;
    });
  });

  /** Rejects when the server doesn't answer; the workouts known before then stay. */
  async function load(profile_id: string, month: Date, listFrom: string): Promise<void> {
    const { first, last } = monthSpan(month);
    const known = removed.length;
    const waiting = deletes.get().pendingDeletes;
    const { items } = await list({
      profile_id,
      date_from: dayKey(addDays(first, -1)),
      date_to: dayKey(addDays(last, 1)),
    });
    // The server may have answered before it heard of a delete.
    const kept = drop(items, [...waiting, ...removed.slice(known)]).filter(
      item => (workoutDay(item) ?? listFrom) < listFrom,
    );
    store.set(months => ({
      ...months,
      [olderMonthKey(profile_id, month)]: { items: kept, listFrom },
    }));
  }

  return { store, load };
}

const drop = (items: WorkoutListItem[], ids: readonly string[]) =>
  items.filter(({ id }) => !ids.includes(id));

export const olderWorkouts = createOlderWorkouts(listWorkoutsWorkoutsGet, workoutService.store);
