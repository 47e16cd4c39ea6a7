import type { LocalWorkout } from '@/records/workoutTypes';

/**
 * Call with every edit: notes on `after` what `before` had ticked or contained and `after` has not.
 * The server may hold it from an upload whose answer got lost; without the note the next conflict
 * would undo the user's edit.
 */
export function withTakenBack(before: LocalWorkout, after: LocalWorkout): LocalWorkout {
  const same = new Set(after.exercises);
  const changed = before.exercises.filter(entry => !same.has(entry));
  if (changed.length === 0) return after;

  const old = new Set(before.exercises);
  const current = after.exercises.filter(entry => !old.has(entry));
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
 * What an undo brings back may be missing on the server only because this phone has sent its
 * removal: noted, it doesn't count as removed by somebody else.
 */
export function withReturned(before: LocalWorkout, after: LocalWorkout): LocalWorkout {
  const { takenBack } = withTakenBack(after, before);
  return takenBack ? { ...after, takenBack: { ...takenBack, ...after.takenBack } } : after;
}
