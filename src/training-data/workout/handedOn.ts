import type { SetRecord } from '@/records/workoutRecords';
import type { FilledInValue, LocalWorkoutExercise } from '@/records/workoutTypes';

const NAMES = [
  'actual_weight_kg',
  'actual_reps',
  'actual_duration_s',
  'actual_distance_m',
  'actual_level',
] as const;
const EMPTY = Object.fromEntries(NAMES.map(name => [name, null]));

/** Remembers which values `to` has taken over from `from`: a correction there changes them too. */
export function withFillSource(
  entry: LocalWorkoutExercise,
  from: Pick<SetRecord, 'id' | (typeof NAMES)[number]>,
  to: SetRecord,
  byTick = false,
): LocalWorkoutExercise {
  const before = entry.sets.find(({ id }) => id === to.id);
  const handed = NAMES.flatMap((name): FilledInValue[] => {
    const value = to[name];
    const isTaken = value != null && value === from[name] && value !== before?.[name];
    return isTaken ? [{ from: from.id, to: to.id, name, value, ...(byTick && { byTick }) }] : [];
  });
  if (handed.length === 0) return entry;
  const others = entry.handedOn?.filter(
    old => !handed.some(({ to: id, name }) => old.to === id && old.name === name),
  );
  return { ...entry, handedOn: [...(others ?? []), ...handed] };
}

/**
 * Call with every change of a set: until they are ticked, the sets that have taken over its values change
 * with it. A typed value is the user's own, even when it equals the one that was filled in.
 */
export function withUpdatedFillIns(
  entry: LocalWorkoutExercise,
  setId: string,
  patch: Partial<SetRecord>,
  byTick = false,
): LocalWorkoutExercise {
  const changes = new Map<string, Partial<SetRecord>>();
  const typed = byTick ? [] : Object.keys(patch);
  const others = entry.handedOn?.filter(({ to, name }) => to !== setId || !typed.includes(name));
  // In the order of handing on, so that a set passes on what it has just got.
  const handedOn = others?.map(handed => {
    const { from, to, name } = handed;
    const value = (from === setId ? patch : changes.get(from))?.[name];
    const set = entry.sets.find(({ id }) => id === to);
    const holdsIt = set && !set.completed_at && (set[name] ?? null) === handed.value;
    if (value === undefined || !holdsIt || (byTick && !handed.byTick)) return handed;
    changes.set(to, { ...changes.get(to), [name]: value });
    return { ...handed, value };
  });
  if (changes.size === 0 && others?.length === entry.handedOn?.length) return entry;
  const sets = entry.sets.map(set => {
    const change = changes.get(set.id);
    return change ? { ...set, ...change } : set;
  });
  return { ...entry, sets, handedOn };
}

/** Empties again what the tick of a set had filled in. */
export const withoutTickAutofill = (
  entry: LocalWorkoutExercise,
  setId: string,
): LocalWorkoutExercise => withUpdatedFillIns(entry, setId, EMPTY, true);

/** Fills in what the app has found by itself. */
export function withAutofill(
  entry: LocalWorkoutExercise,
  setId: string,
  values: Partial<SetRecord>,
): LocalWorkoutExercise {
  const sets = entry.sets.map(set => (set.id === setId ? { ...set, ...values } : set));
  const filled = sets.find(({ id }) => id === setId);
  return filled ? { ...withFillSource(entry, { id: '', ...values }, filled), sets } : entry;
}

/** The values of an open set that nobody has typed. */
export const autofilledFields = ({ handedOn = [] }: LocalWorkoutExercise, set: SetRecord) =>
  handedOn
    .filter(({ to, name, value }) => to === set.id && !set.completed_at && set[name] === value)
    .map(({ name }) => name);
