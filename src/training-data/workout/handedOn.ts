import type { SetRecord } from '@/records/workoutRecords';
import type { HandedValue, LocalWorkoutExercise } from '@/records/workoutTypes';

const NAMES = [
  'actual_weight_kg',
  'actual_reps',
  'actual_duration_s',
  'actual_distance_m',
  'actual_level',
] as const;
const EMPTY = Object.fromEntries(NAMES.map(name => [name, null]));

/** Remembers which values `to` has taken over from `from`: a correction there changes them too. */
export function withHandedOn(
  entry: LocalWorkoutExercise,
  from: SetRecord,
  to: SetRecord,
  byTick = false,
): LocalWorkoutExercise {
  const before = entry.sets.find(({ id }) => id === to.id);
  const handed = NAMES.flatMap((name): HandedValue[] => {
    const value = to[name];
    const isTaken = value != null && value === from[name] && before?.[name] == null;
    return isTaken ? [{ from: from.id, to: to.id, name, value, ...(byTick && { byTick }) }] : [];
  });
  if (handed.length === 0) return entry;
  const others = entry.handedOn?.filter(
    old => !handed.some(({ to: id, name }) => old.to === id && old.name === name),
  );
  return { ...entry, handedOn: [...(others ?? []), ...handed] };
}

/** Call with every change of a set: sets that still hold what it had handed on follow until they are ticked. */
export function withCorrection(
  entry: LocalWorkoutExercise,
  setId: string,
  patch: Partial<SetRecord>,
  byTick = false,
): LocalWorkoutExercise {
  const changes = new Map<string, Partial<SetRecord>>();
  // In the order of handing on, so that a set passes on what it has just got.
  const handedOn = entry.handedOn?.map(handed => {
    const { from, to, name } = handed;
    const value = (from === setId ? patch : changes.get(from))?.[name];
    const set = entry.sets.find(({ id }) => id === to);
    const holdsIt = set && !set.completed_at && (set[name] ?? null) === handed.value;
    if (value === undefined || !holdsIt || (byTick && !handed.byTick)) return handed;
    changes.set(to, { ...changes.get(to), [name]: value });
    return { ...handed, value };
  });
  if (changes.size === 0) return entry;
  const sets = entry.sets.map(set => {
    const change = changes.get(set.id);
    return change ? { ...set, ...change } : set;
  });
  return { ...entry, sets, handedOn };
}

/** Empties again what the tick of a set had filled in. */
export const withoutTick = (entry: LocalWorkoutExercise, setId: string): LocalWorkoutExercise =>
  withCorrection(entry, setId, EMPTY, true);
