import type { LocalWorkout } from '@/records/workoutTypes';
import { partsOf } from '@/training-data/workout/merging/lastSeen';

/**
 * Call with every edit: notes what `before` had ticked or contained and `edited` has not.
 * The server may hold it from an upload whose answer got lost; without the note the next conflict
 * would undo the user's edit.
 */
export function withEditNoted(before: LocalWorkout, edited: LocalWorkout): LocalWorkout {
  const old = entriesOnlyIn(before, edited);
  const edits = entriesOnlyIn(edited, before);
  const after = withoutTouched(edited, partsOf(before, old), partsOf(edited, edits));
  if (old.length === 0) return after;

  const entries = new Set(edits.map(entry => entry.id));
  const sets = new Map(edits.flatMap(entry => entry.sets.map(set => [set.id, set])));
  const notes: Record<string, string[]> = {};
  for (const entry of old) {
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

/** An entry that wasn't edited is the same object in both. */
function entriesOnlyIn(workout: LocalWorkout, other: LocalWorkout) {
  const shared = new Set(other.exercises);
  return workout.exercises.filter(entry => !shared.has(entry));
}

/**
 * Call after an undo: notes what it brought back. The server may lack these parts only because this
 * phone has sent their removal, so they must not count as removed by somebody else.
 */
export function withUndoNoted(before: LocalWorkout, after: LocalWorkout): LocalWorkout {
  const { takenBack } = withEditNoted(after, before);
  return takenBack ? { ...after, takenBack: { ...takenBack, ...after.takenBack } } : after;
}

/** After an edit: what was changed counts as this phone's own, also when it is changed back. */
function withoutTouched(
  workout: LocalWorkout,
  before: Readonly<Record<string, string>>,
  now: Readonly<Record<string, string>>,
): LocalWorkout {
  const { untouched = {} } = workout;
  const touched = Object.keys(before).filter(id => id in untouched && now[id] !== before[id]);
  if (touched.length === 0) return workout;
  const left = { ...untouched };
  for (const id of touched) delete left[id];
  return { ...workout, untouched: left };
}
