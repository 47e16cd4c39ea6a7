import { isCardio } from '@/foundation/language/exerciseWords';
import { NBSP, plural, typo, TIMES_SIGN } from '@/foundation/language/russian';
import { formatDistance, weightText } from '@/foundation/language/units';
import type { Catalog, SetRecord } from '@/records/workoutRecords';
import type {
  LocalWorkout,
  LocalWorkoutExercise,
  RestState,
  RestWindow,
} from '@/records/workoutTypes';
import { stopRestAt } from '@/training-data/workout/restWindow';
import { nextSlot } from '@/training-data/workout/rounds';
import { memberLabel, supersetOf } from '@/training-data/workout/supersets';

type Maybe<T> = T | null | undefined;

/** Seconds that one press of the notification's button adds. */
export const EXTEND_S = 30;
/** The notification puts the clock time of `windowAt` here. */
export const TIME_MARK = '{time}';
export const ALL_SETS_DONE = 'Все подходы сделаны';

/** The name of a rest, which stays the same when the rest is extended. */
export type RestKey = string;

/** What the native module draws; all moments are epoch milliseconds. */
export interface RestNotificationPayload {
  key: RestKey;
  startedAt: number;
  windowAt: number;
  windowEndAt: number;
  /** The rest ends by itself; null for never. */
  stopAt: number | null;
  titles: { running: string; window: string; over: string };
  text: string;
  extendLabel: string;
  extendS: number;
}

export interface RestNotificationInput {
  /** The rest timer is switched on. */
  enabled: boolean;
  rest: RestState | null;
  restWindow: RestWindow | null;
  /** Minutes. */
  autoStop: number | null;
  active: LocalWorkout | null;
  catalogById: Catalog;
  now: number;
  /** The name of a coach's athlete; null in one's own diary. */
  athleteName: string | null;
}

export function restKey({ workoutId, setId, startedAt }: RestState): RestKey {
  return [workoutId, setId, startedAt].join(':');
}

export function restNotificationPayload(
  input: RestNotificationInput,
): RestNotificationPayload | null {
  const { enabled, rest, restWindow, active, athleteName } = input;
  if (!enabled || !rest || !restWindow || rest.workoutId !== active?.id) return null;
  const next = restNext(active, rest.workoutExerciseId, input.catalogById);
  if (!next) return null;
  const windowAt = rest.startedAt + restWindow.lo * 1000;
  const stopAt = stopRestAt(windowAt, input.autoStop);
  if (stopAt !== null && stopAt <= input.now) return null;
  return {
    key: restKey(rest),
    startedAt: rest.startedAt,
    windowAt,
    windowEndAt: rest.startedAt + restWindow.hi * 1000,
    stopAt,
    titles: {
      running: `Отдых до ${TIME_MARK}`,
      window: allSetsDone(active) ? 'Конец отдыха' : 'Следующий подход',
      over: 'Дольше обычного',
    },
    text: athleteName ? `${athleteName} · ${next.line}` : next.line,
    extendLabel: `+${EXTEND_S} с`,
    extendS: EXTEND_S,
  };
}

type RestNotificationStep = { kind: 'show'; payload: RestNotificationPayload } | { kind: 'hide' };

/**
 * What to do with the notification; null for nothing. `previous` is undefined at the start of the
 * app, when a notification of an earlier run may still be there.
 */
export function restNotificationStep(
  previous: Maybe<RestNotificationPayload>,
  payload: RestNotificationPayload | null,
): RestNotificationStep | null {
  if (!payload) return previous === null ? null : { kind: 'hide' };
  const isSame = JSON.stringify(payload) === JSON.stringify(previous);
  return isSame ? null : { kind: 'show', payload };
}

/** What follows the rest after a set of this entry. */
export function restNext(
  workout: LocalWorkout,
  workoutExerciseId: string,
  catalogById: Catalog,
): { exercise: LocalWorkoutExercise; name: string; line: string } | null {
  const rested = workout.exercises.find(({ id }) => id === workoutExerciseId);
  if (!rested) return null;
  const superset = supersetOf(workout, rested.id);
  const slot = superset && nextSlot(superset.members);
  const exercise = slot?.exercise ?? superset?.members[0] ?? rested;
  const set = slot?.set ?? exercise.sets.find(isOpen) ?? exercise.sets.at(-1);
  const known = catalogById.get(exercise.exercise_id);
  const name = known?.name ?? 'Упражнение';
  if (allSetsDone(workout)) return { exercise, name, line: ALL_SETS_DONE };
  const parts = [
    superset && !slot && 'Новый круг',
    superset && memberLabel(superset, exercise.id),
    set && nextSetText(known?.kind, set),
    name,
  ];
  return { exercise, name, line: parts.filter(Boolean).join(' · ') };
}

const isOpen = (set: SetRecord) => !set.completed_at;

export function allSetsDone(workout: Pick<LocalWorkout, 'exercises'>): boolean {
  return !workout.exercises.some(({ sets }) => sets.some(isOpen));
}

/** "80 кг × 8", "12 повторений", "1 ч 2 мин" */
export function nextSetText(kind: Maybe<string>, set: SetRecord): string {
  const { actual_weight_kg: weight, actual_reps: reps } = set;
  if (isCardio(kind)) {
    const distance = set.actual_distance_m ? formatDistance(set.actual_distance_m) : '';
    const time = set.actual_duration_s ? durationText(set.actual_duration_s) : '';
    return [distance, time].filter(Boolean).join(' · ');
  }
  if (kind === 'bodyweight_reps' || weight == null) {
    return reps ? reps + NBSP + plural(reps, 'повторение', 'повторения', 'повторений') : '';
  }
  const sign = { weighted_bodyweight: '+', assisted_bodyweight: 'противовес ' }[kind ?? ''] ?? '';
  return sign + weightText(weight) + (reps ? `${TIMES_SIGN}${reps}` : '');
}

/** The two largest units. */
function durationText(seconds: number): string {
  const whole = Math.max(0, Math.round(seconds));
  const parts: [number, string][] = [
    [Math.floor(whole / 3600), 'ч'],
    [Math.floor((whole % 3600) / 60), 'мин'],
    [whole % 60, 'с'],
  ];
  const first = parts.findIndex(([value]) => value > 0);
  if (first < 0) return typo('0 с');
  const told = parts.slice(first, first + 2).filter(([value]) => value > 0);
  return told.map(([value, unit]) => value + NBSP + unit).join(' ');
}
