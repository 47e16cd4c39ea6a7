import { NBSP, plural } from '@/foundation/language/russian';
import type {
  LocalWorkout,
  LocalWorkoutExercise,
  RestWindow,
  SupersetGroup,
  WorkoutUnit,
} from '@/records/workoutTypes';
import { formatClock } from '@/training-data/trainingMath';

/** All that the superset rules read of a workout. */
export type WithExercises = Pick<LocalWorkout, 'exercises'>;

export const MAX_SUPERSET = 3;

const LETTERS = 'АБВГДЕЖЗИКЛМНОПРСТУФХЦЧШЩЭЮЯ';

/** А … Я, then АА, ББ … */
export function supersetLetter(index: number): string {
  const letter = LETTERS[index % LETTERS.length] ?? '';
  return letter.repeat(Math.floor(index / LETTERS.length) + 1);
}

/** Numbers held by one entry alone make no superset and take no letter. */
export function supersets(workout: WithExercises): SupersetGroup[] {
  const byGroup = new Map<number, LocalWorkoutExercise[]>();
  for (const entry of workout.exercises) {
    if (entry.superset_group == null) continue;
    const members = byGroup.get(entry.superset_group);
    if (members) members.push(entry);
    else byGroup.set(entry.superset_group, [entry]);
  }
  return [...byGroup]
    .filter(([, members]) => members.length > 1)
    .map(([group, members], index) => ({ group, letter: supersetLetter(index), members }));
}

export function supersetOf(
  workout: WithExercises,
  entryId: string | null | undefined,
): SupersetGroup | null {
  if (!entryId) return null;
  return (
    supersets(workout).find(superset => superset.members.some(entry => entry.id === entryId)) ??
    null
  );
}

/** A superset stands once, at the place of its first member. */
export function workoutUnits(workout: WithExercises): WorkoutUnit[] {
  const byGroup = new Map(supersets(workout).map(superset => [superset.group, superset]));
  const units: WorkoutUnit[] = [];
  for (const exercise of workout.exercises) {
    const superset =
      exercise.superset_group == null ? undefined : byGroup.get(exercise.superset_group);
    if (!superset) units.push({ kind: 'single', exercise });
    else if (superset.members[0] === exercise) units.push({ kind: 'superset', superset });
  }
  return units;
}

export function unitMembers(unit: WorkoutUnit): LocalWorkoutExercise[] {
  return unit.kind === 'single' ? [unit.exercise] : unit.superset.members;
}

export function unitIndexOf(units: WorkoutUnit[], entryId: string): number {
  return units.findIndex(unit => unitMembers(unit).some(entry => entry.id === entryId));
}

export function unitPosition(
  workout: WithExercises,
  entryId: string,
): { index: number; count: number } | null {
  const units = workoutUnits(workout);
  const index = unitIndexOf(units, entryId);
  return index < 0 ? null : { index, count: units.length };
}

/** A superset is one card, named by its first member. */
export function cardIdOf(workout: WithExercises, entryId: string): string {
  return supersetOf(workout, entryId)?.members[0]?.id ?? entryId;
}

/** А1, Б2 … */
export function memberLabel(superset: SupersetGroup, entryId: string): string {
  return `${superset.letter}${superset.members.findIndex(entry => entry.id === entryId) + 1}`;
}

export function newGroupId(workout: WithExercises): number {
  return highestGroup(workout.exercises) + 1;
}

export function highestGroup(entries: LocalWorkoutExercise[]): number {
  return entries.reduce((highest, entry) => Math.max(highest, entry.superset_group ?? 0), 0);
}

/** The first member that has a rest decides for all. */
export function supersetRestS(workout: WithExercises, entryId: string): number | null {
  const members = supersetOf(workout, entryId)?.members ?? [];
  return members.find(entry => entry.superset_rest_s != null)?.superset_rest_s ?? null;
}

export function formatRestWindow(window: RestWindow): string {
  return formatClock(window.lo);
}

export function supersetTitle(
  letter: string,
  roundCount: number,
  rest: RestWindow | null = null,
): string {
  const parts = [
    `Суперсет${NBSP}${letter}`,
    `${roundCount}${NBSP}${plural(roundCount, 'круг', 'круга', 'кругов')}`,
  ];
  if (rest) parts.push(`отдых ${formatRestWindow(rest)} после круга`);
  return parts.join(' · ');
}

/** Takes the entry out of its superset; its sets lose their round numbers. */
export function outOfSuperset(entry: LocalWorkoutExercise): LocalWorkoutExercise {
  const rounds = entry.sets.some(set => set.round != null);
  if (entry.superset_group === null && entry.superset_rest_s == null && !rounds) return entry;
  const single: LocalWorkoutExercise = { ...entry, superset_group: null };
  if (entry.superset_rest_s != null) single.superset_rest_s = null;
  if (rounds) single.sets = entry.sets.map(set => ({ ...set, round: null }));
  return single;
}

/** Dissolves groups with fewer than two entries. */
export function normalizeSupersets<W extends WithExercises>(workout: W): W {
  const kept = new Set(supersets(workout).map(superset => superset.group));
  const lonely = (entry: LocalWorkoutExercise) =>
    entry.superset_group != null && !kept.has(entry.superset_group);
  if (!workout.exercises.some(lonely)) return workout;
  return {
    ...workout,
    exercises: workout.exercises.map(entry => (lonely(entry) ? outOfSuperset(entry) : entry)),
  };
}

/** Numbers that the workout doesn't use, so that entries added to it never fall into its supersets. */
export function withFreshGroups(
  workout: WithExercises,
  incoming: LocalWorkoutExercise[],
): LocalWorkoutExercise[] {
  const fresh = new Map<number, number>();
  let next = newGroupId(workout);
  return incoming.map(entry => {
    if (entry.superset_group == null) return entry;
    let group = fresh.get(entry.superset_group);
    if (group === undefined) {
      group = next;
      next += 1;
      fresh.set(entry.superset_group, group);
    }
    return { ...entry, superset_group: group };
  });
}
