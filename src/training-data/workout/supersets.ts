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
  const { exercises } = workout;
  const groups = new Set(exercises.flatMap(entry => entry.superset_group ?? []));
  return [...groups]
    .map(group => ({ group, members: exercises.filter(entry => entry.superset_group === group) }))
    .filter(({ members }) => members.length > 1)
    .map((superset, index) => ({ ...superset, letter: supersetLetter(index) }));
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
  const groups = supersets(workout);
  return workout.exercises.flatMap((exercise): WorkoutUnit[] => {
    const superset = groups.find(({ group }) => group === exercise.superset_group);
    if (!superset) return [{ kind: 'single', exercise }];
    return superset.members[0] === exercise ? [{ kind: 'superset', superset }] : [];
  });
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
  return workout.exercises.some(lonely) ? withEntriesUngrouped(workout, lonely) : workout;
}

export const withEntriesUngrouped = <W extends WithExercises>(
  workout: W,
  leaves: (entry: LocalWorkoutExercise) => boolean,
): W => ({
  ...workout,
  exercises: workout.exercises.map(entry => (leaves(entry) ? outOfSuperset(entry) : entry)),
});

/** Numbers that the workout doesn't use, so that entries added to it never fall into its supersets. */
export function withFreshGroups(
  workout: WithExercises,
  incoming: LocalWorkoutExercise[],
): LocalWorkoutExercise[] {
  const fresh = new Map<number, number>();
  const first = newGroupId(workout);
  return incoming.map(entry => {
    const group = entry.superset_group;
    if (group == null) return entry;
    if (!fresh.has(group)) fresh.set(group, first + fresh.size);
    return { ...entry, superset_group: fresh.get(group) };
  });
}
