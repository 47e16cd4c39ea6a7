import { addDays, dayKey, fromDayKey, workoutMoment } from '@/foundation/language/days';
import { isMissedPlan, workoutDay } from '@/foundation/language/planDays';
import type { WorkoutListItem } from '@/records/workoutRecords';

type Workouts = readonly WorkoutListItem[];

/** What a day has, in the order of the list; a coach's plans go first. */
interface DayWorkouts {
  done: WorkoutListItem[];
  planned: WorkoutListItem[];
}

export type WorkoutsByDay = ReadonlyMap<string, DayWorkouts>;

export interface CalendarDay {
  key: string;
  /** Local midnight. */
  date: Date;
  /** Monday 0. */
  weekday: number;
  past: boolean;
  today: boolean;
  done: WorkoutListItem[];
  /** Still to be done; none on a past day. */
  plans: WorkoutListItem[];
  missed: WorkoutListItem[];
  /** Kilograms lifted. */
  volume: number;
}

const NOTHING: DayWorkouts = { done: [], planned: [] };

function coachFirst(workouts: Workouts): WorkoutListItem[] {
  return [...workouts].sort(
    (a, b) => Number(!a.assigned_by_user_id) - Number(!b.assigned_by_user_id),
  );
}

/** To compare by: begins with the day in UTC; empty for a workout that belongs to no day. */
export function workoutSortKey(workout: WorkoutListItem): string {
  const { status, scheduled_on, started_at, finished_at, updated_at } = workout;
  if (status === 'planned') return scheduled_on ?? '';
  return status === 'done' ? started_at || finished_at || scheduled_on || updated_at : '';
}

/**
 * All workouts of these days, and some of the days around them. Comparing texts is far cheaper than
 * making a date for each workout of a long diary.
 */
export function workoutsNearDays(workouts: Workouts, first: Date, last = first): WorkoutListItem[] {
  // A local day differs from the text's UTC day by one at most.
  const from = dayKey(addDays(first, -1));
  const until = dayKey(addDays(last, 2));
  return workouts.filter(workout => {
    const text = workoutSortKey(workout);
    return text >= from && text < until;
  });
}

/** Running workouts and plans without a date belong to no day. */
export function byDay(workouts: Workouts): WorkoutsByDay {
  const index = new Map<string, DayWorkouts>();
  for (const workout of workouts) {
    const key = workoutDay(workout);
    if (!key) continue;
    let day = index.get(key);
    if (!day) index.set(key, (day = { done: [], planned: [] }));
    day[workout.status === 'done' ? 'done' : 'planned'].push(workout);
  }
  for (const day of index.values()) {
    if (day.planned.length > 1) day.planned = coachFirst(day.planned);
  }
  return index;
}

export function planDay(key: string, todayKey: string, index: WorkoutsByDay): CalendarDay {
  const date = fromDayKey(key);
  const { done, planned } = index.get(key) ?? NOTHING;
  const past = key < todayKey;
  return {
    key,
    date,
    weekday: (date.getDay() + 6) % 7,
    past,
    today: key === todayKey,
    done,
    plans: past ? [] : planned,
    missed: planned.filter(workout => isMissedPlan(workout, todayKey)),
    volume: done.reduce((sum, workout) => sum + (workout.volume_kg || 0), 0),
  };
}

/** Plans that have no date yet. */
export function undatedPlans(workouts: Workouts): WorkoutListItem[] {
  return coachFirst(workouts.filter(one => one.status === 'planned' && !workoutDay(one)));
}

export const hasPlansAhead = (workouts: Workouts, todayKey: string): boolean =>
  workouts.some(one => one.status === 'planned' && (workoutDay(one) ?? '') >= todayKey);

function oldest(workouts: Workouts): WorkoutListItem[] {
  let least = '';
  for (const workout of workouts) {
    const text = workoutSortKey(workout);
    if (text && (!least || text < least)) least = text;
  }
  return least ? workoutsNearDays(workouts, fromDayKey(least)) : [];
}

/** The first day of the list, done or planned. */
export function oldestDay(workouts: Workouts): string | null {
  const days = oldest(workouts).flatMap(workout => workoutDay(workout) ?? []);
  return days.sort()[0] ?? null;
}

/** The moment of the diary's first finished workout. */
export function firstWorkoutDate(workouts: Workouts): Date | null {
  const done = oldest(workouts.filter(({ status }) => status === 'done'));
  const moments = done.map(workout => workoutMoment(workout).getTime());
  return moments.length > 0 ? new Date(Math.min(...moments)) : null;
}
