import {
  addDays,
  dateLong,
  dayAndMonth,
  dayKey,
  mondayOfWeekIndex,
  shortDay,
  startOfWeek,
  WEEKDAYS,
  WEEKDAYS_SHORT,
  weeksSinceEpoch,
} from '@/foundation/language/days';
import { isCardio } from '@/foundation/language/exerciseWords';
import { finishedWorkouts } from '@/foundation/language/planDays';
import { NBSP, withUnit, workoutsWord } from '@/foundation/language/russian';
import { formatDistance, formatVolume, formatVolumeShort } from '@/foundation/language/units';
import { sumOf } from '@/foundation/sumOf';
import type { Catalog, WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import { doneWorkouts, workoutDate } from '@/training-data/weekStreak';
import { summaryTitle, titleWords } from '@/training-data/workoutTitles';

type DayKind = 'done' | 'plan' | 'missed' | 'none';

export interface WeekStripDay {
  key: string;
  label: string;
  date: number;
  today: boolean;
  past: boolean;
  kind: DayKind;
  /** How much was lifted that day, from 0 to 3. */
  step: number;
  a11y: string;
}

/** What a row, a tile or a figure shows of one workout. */
export interface WorkoutGlance {
  title: string | null;
  primary: string[];
  secondary: string[];
  record: boolean;
  sets: number;
  cardioName: string | null;
  exerciseIds: string[];
  exerciseCount: number;
}

export interface HistoryWeek {
  /** The Monday as a time value. */
  key: number;
  title: string;
  total: string;
  items: WorkoutListItem[];
}

export interface TodayChoice {
  hero: 'active' | 'plan' | 'program' | 'first' | 'free';
  programLine: boolean;
  planInColumn: boolean;
}

const VOLUME_STEPS_KG = [3000, 5500, 6500];

/** How bright a day is, from 0 to 3. */
export const volumeStep = (kg: number): number => VOLUME_STEPS_KG.filter(from => kg >= from).length;

const DAY_STATUS: Record<DayKind, readonly [one: string, several: string]> = {
  done: ['сделана', 'сделаны'],
  plan: ['запланирована', 'запланированы'],
  missed: ['не сделана', 'не сделаны'],
  none: ['', ''],
};

/** Planned workouts of a day, those from the coach in front. */
function plannedOn(workouts: readonly WorkoutListItem[], key: string): WorkoutListItem[] {
  return workouts
    .filter(workout => workout.status === 'planned' && workout.scheduled_on?.startsWith(key))
    .sort((a, b) => Number(!a.assigned_by_user_id) - Number(!b.assigned_by_user_id));
}

/** The seven cells of the current week, Monday first. */
export function weekDays(workouts: readonly WorkoutListItem[], now = new Date()): WeekStripDay[] {
  const monday = startOfWeek(now);
  const todayKey = dayKey(now);
  const sunday = addDays(monday, 7);
  const doneThisWeek = doneWorkouts(workouts).filter(workout => {
    const moment = workoutDate(workout);
    return moment >= monday && moment < sunday;
  });
  return WEEKDAYS.map((name, index) => {
    const day = addDays(monday, index);
    const key = dayKey(day);
    const today = key === todayKey;
    const past = key < todayKey;
    const done = doneThisWeek.filter(workout => dayKey(workoutDate(workout)) === key);
    const planned = plannedOn(workouts, key).filter(workout => !past || !workout.started_at);
    const kind =
      done.length > 0 ? 'done' : planned.length === 0 ? 'none' : past ? 'missed' : 'plan';
    const volume = sumOf(done.map(workout => workout.volume_kg));
    const spoken = `${name}, ${dayAndMonth(day, ' ')}`;
    const dayPart = today ? `Сегодня, ${spoken.toLowerCase()}` : spoken;
    return {
      key,
      label: WEEKDAYS_SHORT[day.getDay()]?.toLowerCase() ?? '',
      date: day.getDate(),
      today,
      past,
      kind,
      step: volumeStep(volume),
      a11y: [dayPart, ...statusWords(kind, kind === 'done' ? done : planned)].join(', '),
    };
  });
}

function statusWords(kind: DayKind, workouts: WorkoutListItem[]): string[] {
  if (kind === 'none') return [];
  const [one, several] = DAY_STATUS[kind];
  return [...workouts.map(workout => summaryTitle(workout)), workouts.length > 1 ? several : one];
}

export function plannedForToday(
  workouts: readonly WorkoutListItem[],
  now = new Date(),
): WorkoutListItem | null {
  return plannedOn(workouts, dayKey(now))[0] ?? null;
}

/** What the home's main card is about. */
export function chooseToday(flags: {
  active: boolean;
  plan: boolean;
  program: boolean;
  first: boolean;
  wide: boolean;
}): TodayChoice {
  const hero = (['active', 'plan', 'program', 'first'] as const).find(name => flags[name]);
  return {
    hero: hero ?? 'free',
    programLine: hero === 'plan' && flags.program,
    planInColumn: flags.wide && flags.plan && hero !== 'plan',
  };
}

export function glance(
  workout: Pick<WorkoutDetail, 'title' | 'status' | 'exercises'>,
  catalogById: Catalog,
): WorkoutGlance {
  const finished = workout.status === 'done';
  const entries = workout.exercises ?? [];
  const counted = entries
    .map(entry => {
      const done = (entry.sets ?? []).filter(set => set.completed_at);
      return {
        exercise: catalogById.get(entry.exercise_id),
        sets: finished ? done.length : (entry.sets ?? []).length,
        record: done.some(set => set.is_record),
      };
    })
    .filter(({ sets }) => !finished || sets > 0);
  const known = counted.flatMap(({ exercise }) => exercise ?? []);
  const strength = known.filter(exercise => !isCardio(exercise.kind));
  return {
    title: workout.title?.trim() || titleWords(counted).join(` и${NBSP}`) || null,
    primary: (strength.length > 0 ? strength : known).map(exercise => exercise.primary_muscle),
    secondary: strength.flatMap(exercise => exercise.secondary_muscles ?? []),
    record: counted.some(({ record }) => record),
    sets: sumOf(counted.map(({ sets }) => sets)),
    cardioName: known.length === 1 && strength.length === 0 ? (known[0]?.name ?? null) : null,
    exerciseIds: entries.map(entry => entry.exercise_id),
    exerciseCount: counted.length,
  };
}

/** The newest workout of each title, or of each choice of exercises where there is no title. */
export function repeatCandidates(
  workouts: readonly WorkoutListItem[],
  glances: ReadonlyMap<string, WorkoutGlance>,
  n: number,
): WorkoutListItem[] {
  const taken = new Map<string, WorkoutListItem>();
  for (const workout of finishedWorkouts(workouts)) {
    const title = workout.title?.trim().toLowerCase();
    const ids = glances.get(workout.id)?.exerciseIds;
    const key = title ? `t:${title}` : ids && `e:${[...new Set(ids)].sort().join(',')}`;
    if (!workout.exercise_count || !key || taken.has(key)) continue;
    taken.set(key, workout);
    if (taken.size >= n) break;
  }
  return [...taken.values()];
}

function weekTitle(monday: Date): string {
  const sunday = addDays(monday, 6);
  if (monday.getMonth() === sunday.getMonth()) return `${monday.getDate()}–${dateLong(sunday)}`;
  return `${dateLong(monday)}${NBSP}– ${dateLong(sunday)}`;
}

export function historyByWeek(
  workouts: readonly WorkoutListItem[],
  now = new Date(),
): HistoryWeek[] {
  const weeks = new Map<number, WorkoutListItem[]>();
  for (const workout of workouts) {
    const week = weeksSinceEpoch(workoutDate(workout));
    const items = weeks.get(week);
    if (items) items.push(workout);
    else weeks.set(week, [workout]);
  }
  const thisWeek = weeksSinceEpoch(now);
  return [...weeks].map(([week, items]) => {
    const monday = mondayOfWeekIndex(week);
    const volume = sumOf(items.map(workout => workout.volume_kg));
    const count = workoutsWord(items.length);
    return {
      key: monday.getTime(),
      title: week === thisWeek ? 'Эта неделя' : weekTitle(monday),
      total: volume ? `${count} · ${formatVolumeShort(volume)}` : count,
      items,
    };
  });
}

const joined = (parts: (string | false | null | undefined)[]) => parts.filter(Boolean).join(' · ');

/** The only exercise, if it is cardio and the workout isn't called by it already. */
const cardioIn = (workout: WorkoutListItem, seen?: WorkoutGlance | null) =>
  seen?.cardioName === summaryTitle(workout) ? undefined : seen?.cardioName?.toLowerCase();

export function historyMeta(workout: WorkoutListItem, seen?: WorkoutGlance | null): string {
  const count = seen?.exerciseCount ?? workout.exercise_count ?? 0;
  const { volume_kg, completed_sets, cardio_distance_m } = workout;
  const work =
    volume_kg || !workout.cardio_duration_s
      ? [
          count > 0 && withUnit(count, 'упр.'),
          completed_sets > 0 && withUnit(completed_sets, 'подх.'),
          volume_kg > 0 && formatVolume(volume_kg),
        ]
      : [cardioIn(workout, seen) ?? (count > 1 && withUnit(count, 'упр.'))];
  return joined([
    dayAndDate(workoutDate(workout)),
    ...work,
    cardio_distance_m > 0 && formatDistance(cardio_distance_m),
  ]);
}

export function repeatMeta(workout: WorkoutListItem, seen?: WorkoutGlance | null): string {
  const count = seen?.exerciseCount ?? workout.exercise_count ?? 0;
  return joined([
    cardioIn(workout, seen) ?? (count > 0 && withUnit(count, 'упр.')),
    dayAndDate(workoutDate(workout)),
  ]);
}

export const dayAndDate = (date: Date): string => shortDay(dayKey(date));
