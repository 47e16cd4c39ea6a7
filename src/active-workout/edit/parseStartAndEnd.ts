import { atTime, parseTimeOfDay, timeOfDay } from '@/foundation/language/dayAndTime';
import type { WorkoutTimes } from '@/foundation/language/days';
import { parseDecimal } from '@/foundation/language/russian';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { doneWorkouts, workoutDate, workoutSeconds } from '@/training-data/weekStreak';

const MINUTE_MS = 60_000;
const MAX_WORKOUT_MINUTES = 600;

const WRONG_LENGTH = `Длительность от 1 до ${MAX_WORKOUT_MINUTES} минут`;
const ENDS_LATER = 'Тренировка не может закончиться позже, чем сейчас';

const isLater = (end: Date, now: Date) => end.getTime() > now.getTime() + MINUTE_MS;

interface TypedTimes {
  start: string;
  minutes: string;
}

/** When and how long the user trained last; very short and very long workouts say little. */
export function usualTimes(history: readonly WorkoutListItem[]): TypedTimes {
  let latest: { at: Date; minutes: number } | null = null;
  for (const workout of doneWorkouts(history)) {
    const minutes = Math.round((workoutSeconds(workout) ?? 0) / 60);
    if (minutes < 20 || minutes > 300) continue;
    const at = workoutDate(workout);
    if (!latest || at > latest.at) latest = { at, minutes };
  }
  return latest
    ? { start: timeOfDay(latest.at), minutes: String(latest.minutes) }
    : { start: '18:00', minutes: '60' };
}

/** Start and end as they were typed in, or the error message. */
export function parseStartAndEnd(
  day: Date,
  typed: TypedTimes,
  now = new Date(),
): { start: Date; end: Date } | string {
  const time = parseTimeOfDay(typed.start);
  if (!time) return 'Введите время в формате ЧЧ:ММ';
  const minutes = parseDecimal(typed.minutes) ?? 0;
  if (!(minutes >= 1 && minutes <= MAX_WORKOUT_MINUTES)) return WRONG_LENGTH;
  const start = atTime(day, time);
  const end = new Date(start.getTime() + Math.round(minutes) * MINUTE_MS);
  return isLater(end, now) ? ENDS_LATER : { start, end };
}

/** Hours and minutes, 1:15; empty without an end. */
export function durationText(startedAt: string, finishedAt: string | null): string {
  if (!finishedAt) return '';
  const minutes = Math.max(0, Math.round(spanMs(startedAt, finishedAt) / MINUTE_MS));
  return `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;
}

/** Whether the workout has these times already; the same instant may be written in two ways. */
export function hasSameTimes(
  workout: WorkoutTimes,
  startedAt: string,
  finishedAt: string | null,
): boolean {
  return isAt(workout.started_at, startedAt) && isAt(workout.finished_at, finishedAt);
}

const isAt = (known: string | null | undefined, instant: string | null) =>
  known === instant || Date.parse(known ?? '') === Date.parse(instant ?? '');

const spanMs = (start: string, end: string) => Date.parse(end) - Date.parse(start);

interface EditedTimes {
  startedAt: string;
  finishedAt: string | null;
  /** The day that was chosen; the time of day stays. */
  date: Date;
  duration: string;
}

/** The new start and end, or what is wrong with them. */
export function editedTimes(
  { startedAt, finishedAt, date, duration }: EditedTimes,
  now = new Date(),
): { start: string; end: string | null } | string {
  const moved = new Date(startedAt);
  moved.setFullYear(date.getFullYear(), date.getMonth(), date.getDate());
  const start = moved.toISOString();
  if (duration.trim() === '') return isLater(moved, now) ? ENDS_LATER : { start, end: null };
  const typed = /^(\d{1,5}):([0-5]\d)$/.exec(duration.trim());
  if (!typed) return 'Введите длительность в формате чч:мм, например 1:15';
  // An untouched duration keeps its seconds.
  const isSame = finishedAt && duration === durationText(startedAt, finishedAt);
  const ms = isSame
    ? spanMs(startedAt, finishedAt)
    : (Number(typed[1]) * 60 + Number(typed[2])) * MINUTE_MS;
  // One that was forgotten for days may still move to another day.
  if (!isSame && ms > MAX_WORKOUT_MINUTES * MINUTE_MS) return WRONG_LENGTH;
  const end = new Date(moved.getTime() + ms);
  return isLater(end, now) ? ENDS_LATER : { start, end: end.toISOString() };
}
