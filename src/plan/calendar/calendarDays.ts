import { addDays, dayKey, dayNumber, fromDayKey, workoutMoment } from '@/foundation/language/days';
import { isMissedPlan, workoutDay } from '@/foundation/language/planDays';
import type { WorkoutListItem } from '@/records/workoutRecords';

type Workouts = readonly WorkoutListItem[];

/** What a day has, in the order of the list; a coach's plans go first. */
interface DayWorkouts {
  done: WorkoutListItem[];
  planned: WorkoutListItem[];
}

/** By `dayNumber`: the texts of thousands of days would cost more than all the rest. */
export type DayIndex = ReadonlyMap<number, DayWorkouts>;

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
/** Lists never change in place, and every page of the calendar asks for the same one. */
const indexes = new WeakMap<Workouts, DayIndex>();

function coachFirst(workouts: Workouts): WorkoutListItem[] {
  return [...workouts].sort(
    (a, b) => Number(!a.assigned_by_user_id) - Number(!b.assigned_by_user_id),
  );
}

function numberOf(workout: WorkoutListItem): number {
  if (workout.status === 'done') return dayNumber(workoutMoment(workout));
  const key = workoutDay(workout);
  return key ? dayNumber(fromDayKey(key)) : Number.NaN;
}

/** Running workouts and plans without a date belong to no day. */
export function byDay(workouts: Workouts): DayIndex {
  const known = indexes.get(workouts);
  if (known) return known;
  const index = new Map<number, DayWorkouts>();
  for (const workout of workouts) {
    const number = numberOf(workout);
    if (Number.isNaN(number)) continue;
    let day = index.get(number);
    if (!day) index.set(number, (day = { done: [], planned: [] }));
    day[workout.status === 'done' ? 'done' : 'planned'].push(workout);
  }
  for (const day of index.values()) {
    if (day.planned.length > 1) day.planned = coachFirst(day.planned);
  }
  indexes.set(workouts, index);
  return index;
}

export function planDay(key: string, todayKey: string, index: DayIndex): CalendarDay {
  const date = fromDayKey(key);
  const { done, planned } = index.get(dayNumber(date)) ?? NOTHING;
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

/** The first day of the list, done or planned. */
export function oldestDay(workouts: Workouts): string | null {
  const first = firstNumber(byDay(workouts), () => true);
  return first === null ? null : dayKey(addDays(new Date(1970, 0, 1), first));
}

/** The moment of the diary's first finished workout. */
export function firstDone(workouts: Workouts): Date | null {
  const index = byDay(workouts);
  const first = firstNumber(index, ({ done }) => done.length > 0);
  const done = (first !== null && index.get(first)?.done) || [];
  const moments = done.map(one => workoutMoment(one).getTime());
  return moments.length > 0 ? new Date(Math.min(...moments)) : null;
}

function firstNumber(index: DayIndex, counts: (day: DayWorkouts) => boolean): number | null {
  let first: number | null = null;
  for (const [number, day] of index) {
    if ((first === null || number < first) && counts(day)) first = number;
  }
  return first;
}
