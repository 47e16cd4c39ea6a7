import type { LocalWorkout } from '@/records/workoutTypes';
import { partsOf, withoutTouched } from '@/training-data/workout/untouched';

/**
 * Call with every edit: notes what `before` had ticked or contained and `edited` has not.
 * The server may hold it from an upload whose answer got lost; without the note the next conflict
 * would undo the user's edit.
 */
export function withTakenBack(before: LocalWorkout, edited: LocalWorkout): LocalWorkout {
  const same = new Set(edited.exercises);
  const changed = before.exercises.filter(entry => !same.has(entry));
  const old = new Set(before.exercises);
  const current = edited.exercises.filter(entry => !old.has(entry));
  const after = withoutTouched(edited, partsOf(before, changed), partsOf(edited, current));
  if (changed.length === 0) return after;

  const entries = new Set(current.map(entry => entry.id));
  const sets = new Map(current.flatMap(entry => entry.sets.map(set => [set.id, set])));
  const notes: Record<string, string[]> = {};
  for (const entry of changed) {
    if (!entries.has(entry.id)) notes[entry.id] = [];
    for (const { id, completed_at } of entry.sets) {
      const now = sets.get(id);
      if (now && (!completed_at || now.completed_at === completed_at)) continue;
      const times = after.takenBack?.[id] ?? [];
      notes[id] = completed_at && !times.includes(completed_at) ? [...times, completed_at] : times;
    }
  }
  if (Object.keys(notes).length === 0) return after;
  return { ...after, takenBack: { ...after.takenBack, ...notes } };
}

/**
 * Call after an undo: notes what it brought back. The server may lack these parts only because this
 * phone has sent their removal, so they must not count as removed by somebody else.
 */
export function withReturned(before: LocalWorkout, after: LocalWorkout): LocalWorkout {
  const { takenBack } = withTakenBack(after, before);
  return takenBack ? { ...after, takenBack: { ...takenBack, ...after.takenBack } } : after;
}
