import type { WorkoutDetail } from '@/records/workoutRecords';

const DAY_MS = 86_400_000;

/** What one workout or one typed value says of an exercise, in the plainest form. */
interface Fact {
  id: string;
  start: number;
  end: number;
  /** The place among all that was ever stored. */
  turn: number;
  typed: boolean;
  /** Kilograms lifted once, an inner list for each time that the exercise stands in the workout. */
  lifts: Lift[][];
}

interface Lift {
  kg: number;
  at: number;
}

export interface TypedMaximum {
  id: string;
  exercise_id: string;
  one_rm_kg: number;
  recorded_at: string;
  turn: number;
}

export function liftHistoryOf(
  exerciseId: string,
  workouts: readonly WorkoutDetail[],
  typed: readonly TypedMaximum[],
  turnOf: (workoutId: string) => number,
): Fact[] {
  const facts: Fact[] = [];
  for (const { id, started_at, finished_at, exercises = [] } of workouts) {
    const lifts = exercises
      .filter(entry => entry.exercise_id === exerciseId)
      .map(({ sets = [] }) =>
        sets.flatMap(({ completed_at, actual_weight_kg }) =>
          completed_at ? { kg: actual_weight_kg ?? 0, at: Date.parse(completed_at) } : [],
        ),
      );
    if (lifts.flat().length === 0) continue;
    const start = Date.parse(started_at ?? '');
    const end = Date.parse(finished_at ?? started_at ?? '');
    facts.push({ id, start, end, turn: turnOf(id), typed: false, lifts });
  }
  for (const { id, exercise_id, one_rm_kg, recorded_at, turn } of typed) {
    const at = Date.parse(recorded_at);
    if (exercise_id !== exerciseId) continue;
    facts.push({ id, start: at, end: at, turn, typed: true, lifts: [[{ kg: one_rm_kg, at }]] });
  }
  return facts;
}

export const bestOf = (fact: Fact) => Math.max(...fact.lifts.flat().map(({ kg }) => kg));

/** All earlier facts are looked at, for each workout anew. */
export function recordFlags(facts: readonly Fact[], id: string): boolean[][] {
  const workout = facts.find(fact => fact.id === id);
  if (!workout) return [];
  const isEarlier = (fact: Fact) =>
    fact.start < workout.start ||
    (fact.start === workout.start && (fact.typed || fact.turn < workout.turn));
  const isTypedHere = (fact: Fact) =>
    fact.typed &&
    fact.start > workout.start &&
    fact.start <= workout.end &&
    !workout.lifts.flat().some(({ kg, at }) => kg >= bestOf(fact) && at <= fact.start);
  const earlier = facts
    .filter(fact => fact !== workout && (isEarlier(fact) || isTypedHere(fact)))
    .map(bestOf);
  let bar = earlier.length ? Math.max(...earlier) : 0;
  return workout.lifts.map(lifts => {
    const kgs = lifts.map(({ kg }) => kg);
    const most = Math.max(...kgs);
    const marks = kgs.map((kg, index) =>
      bar ? kg >= bar + Math.max(0.5, bar / 100) : index === kgs.indexOf(most),
    );
    if (marks.includes(true)) bar = most;
    return marks;
  });
}

/** The maxima that set the working weights, one after another. */
export function oneRmHistoryFrom(facts: readonly Fact[]): { kg: number; at: number }[] {
  const order = [...facts].sort(
    (a, b) => a.end - b.end || Number(a.typed) - Number(b.typed) || a.turn - b.turn,
  );
  const maxima: { kg: number; at: number }[] = [];
  order.forEach((fact, index) => {
    const last = maxima.at(-1);
    const isIn8Weeks = ({ at }: { at: number }) => fact.end - at <= 56 * DAY_MS;
    const known = order.slice(0, index + 1).map(one => ({ kg: bestOf(one), at: one.end }));
    const [best] = known.filter(isIn8Weeks).sort((a, b) => b.kg - a.kg || b.at - a.at);
    if (!last || fact.typed || bestOf(fact) > last.kg) maxima.push(...known.slice(-1));
    else if (best && best.kg !== last.kg && !isIn8Weeks(last)) maxima.push(best);
  });
  return maxima;
}

/** From the last maximum before the eight weeks, else from the first, to the newest; typed ones say nothing. */
export function growthIn(facts: readonly Fact[], now: number): number | null {
  const maxima = oneRmHistoryFrom(facts.filter(fact => !fact.typed));
  const before = maxima.filter(({ at }) => at < now - 56 * DAY_MS).at(-1);
  const first = before ?? maxima[0];
  return first ? (maxima.at(-1)?.kg ?? 0) - first.kg : null;
}

export function mondayOf(time: number): number {
  const day = new Date(time);
  day.setHours(0, 0, 0, 0);
  while (day.getDay() !== 1) day.setDate(day.getDate() - 1);
  return day.getTime();
}

/** Week by week back from now; the present one doesn't end a streak. */
export function streakOf(
  workouts: readonly WorkoutDetail[],
  goals: readonly { monday: number; days: number }[],
  now: number,
): number {
  const mondays = workouts.map(({ started_at }) => mondayOf(Date.parse(started_at ?? '')));
  let streak = 0;
  for (let monday = mondayOf(now); ; monday = mondayOf(monday - DAY_MS)) {
    const goal = goals.filter(one => one.monday <= monday).at(-1)?.days ?? 3;
    const isReached = mondays.filter(one => one === monday).length >= goal;
    if (isReached) streak += 1;
    else if (monday !== mondayOf(now)) return streak;
  }
}
