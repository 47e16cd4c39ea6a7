import type { SetRecord, WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { noteBelow } from '@/training-data/workout/coachNote';
import {
  hadEntry,
  hadSet,
  isNews,
  isTakenBack,
  isUntouched,
  untouchedFields,
} from '@/training-data/workout/merging/lastSeen';
import {
  isEndedHere,
  isResumed,
  mergedTimes,
  theirEnd,
} from '@/training-data/workout/merging/mergedTimes';
import { serverOnlyGroups } from '@/training-data/workout/regroup';
import { fromServer } from '@/training-data/workout/serverWorkout';
import { normalizeSupersets } from '@/training-data/workout/supersets';
import { EDITED_IN_WORKOUT, fieldsOf, TARGETS } from '@/training-data/workout/workoutFields';

type Entry = LocalWorkoutExercise;

/**
 * One workout out of two copies: this phone's, and a newer one of the server that others have
 * changed.
 *
 * - A field, an exercise or a set that nobody has changed on this phone becomes as the server has it;
 *   what was changed here stays.
 * - What one side has added stays. What one side has removed goes, unless the other has done a set
 *   there.
 * - A set that was done on both sides is as it was done last.
 * - The times and the coach's comment have rules of their own: `mergedTimes` and `noteBelow`.
 */
export function rebaseOnServer(copy: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  const theirs = fromServer(server);
  const known = { version: theirs.version ?? null, ...noteBelow(copy, theirs.coach_note) };
  // A discarded workout goes back to its plan as it was, whatever was ticked since. Only when the
  // server has not heard of the workout and others have changed the plan, the two are merged.
  const isChangedPlan = server.status === 'planned' && copy.untouched;
  if (copy.revertToPlan && !isChangedPlan) return { ...copy, ...known };

  // Somebody goes on with the workout that was only edited here, and needs its times as they were.
  const isRunning = isResumed(copy, server);
  const ours = isRunning ? { ...copy, timesFrom: undefined } : copy;
  const exercises = mergedEntries(ours, theirs);
  return normalizeSupersets({
    ...ours,
    ...mergedFields(ours, theirs),
    ...mergedTimes(ours, server, exercises),
    ...(isRunning && { status: 'in_progress' }),
    theirEnd: theirEnd(ours, server),
    ...known,
    exercises,
    ...(ours.plan && server.status === 'planned' && { plan: mergedPlan(ours.plan, server) }),
  });
}

/**
 * The plan that is kept with a started workout: if a coach has changed it since, discarding the
 * workout brings the changed plan back.
 */
const mergedPlan = (plan: LocalWorkout, server: WorkoutDetail): LocalWorkout =>
  plan.syncedRevision < plan.revision ? rebaseOnServer(plan, server) : fromServer(server);

function mergedFields(ours: LocalWorkout, theirs: LocalWorkout) {
  const untouched = EDITED_IN_WORKOUT.filter(field => isUntouched.field(ours, field));
  // Nobody renames a workout that was begun.
  const isRenamed = ours.status === 'planned' && !untouched.includes('title');
  const { source_template_id } = theirs;
  return {
    ...fieldsOf(theirs, untouched),
    title: isRenamed ? (ours.title ?? theirs.title) : (theirs.title ?? ours.title),
    ...(source_template_id !== undefined && { source_template_id }),
    assigned_by_user_id: theirs.assigned_by_user_id ?? ours.assigned_by_user_id,
  };
}

function mergedEntries(ours: LocalWorkout, theirs: LocalWorkout): Entry[] {
  const { kept, added } = mergedLists(ours.exercises, theirs.exercises, {
    merge: (entry, their) => mergedEntry(ours, entry, their),
    isRemovedThere: entry =>
      hadEntry(ours, entry) &&
      !isTakenBack(ours, entry) &&
      !entry.sets.some(set => set.completed_at),
    isRemovedHere: their =>
      isTakenBack(ours, their) &&
      their.sets.every(set => isTakenBack(ours, set) && !isNews(ours, set)),
  });
  const entries = [...kept, ...serverOnlyGroups(kept, theirs.exercises, added)];
  // In a workout that is under way nothing changes places by itself.
  const isTheirOrder = ours.status === 'planned' && isUntouched.order(ours);
  return isTheirOrder ? inOrderOf(theirs, entries) : entries;
}

function mergedEntry(workout: LocalWorkout, ours: Entry, theirs: Entry): Entry {
  const { kept, added } = mergedLists(ours.sets, theirs.sets, {
    merge: (set, their) => mergedSet(workout, set, their),
    isRemovedThere: set =>
      hadSet(workout, ours, set) && !isTakenBack(workout, set) && !set.completed_at,
    isRemovedHere: their =>
      their.completed_at
        ? !isNews(workout, their)
        : hadSet(workout, ours, their) || isTakenBack(workout, their),
  });
  return {
    ...ours,
    ...fieldsOf(theirs, untouchedFields(workout, ours)),
    sets: [...kept, ...added],
    server: theirs.server,
    server_set_ids: theirs.server_set_ids,
  };
}

function mergedSet(workout: LocalWorkout, ours: SetRecord, theirs: SetRecord): SetRecord {
  const isEdit = workout.status === 'done' && !isEndedHere(workout);
  if (isEdit && ours.completed_at && theirs.completed_at) {
    const set = isUntouched.set(workout, ours) ? theirs : { ...ours, ...fieldsOf(theirs, TARGETS) };
    // The ticks have moved along with the times.
    const { completed_at } = workout.timesFrom === 'editor' ? ours : theirs;
    return { ...set, completed_at };
  }
  const isDoneLater = !ours.completed_at || ours.completed_at < (theirs.completed_at ?? '');
  if (isDoneLater && isNews(workout, theirs)) return theirs;
  const isSameTick = (ours.completed_at ?? null) === (theirs.completed_at ?? null);
  if (isSameTick && isUntouched.set(workout, ours)) return theirs;
  // In a plan the targets are what the user edits; in a workout they are the server's prescription.
  return workout.status === 'planned' ? ours : { ...ours, ...fieldsOf(theirs, TARGETS) };
}

interface ListRules<Part> {
  merge: (ours: Part, theirs: Part) => Part;
  isRemovedThere: (ours: Part) => boolean;
  isRemovedHere: (theirs: Part) => boolean;
}

/** What stays of this phone's list, and what the server's brings. */
function mergedLists<Part extends { id: string }>(
  ours: readonly Part[],
  theirs: readonly Part[],
  { merge, isRemovedThere, isRemovedHere }: ListRules<Part>,
): { kept: Part[]; added: Part[] } {
  const here = new Set(ours.map(part => part.id));
  const there = new Map(theirs.map(part => [part.id, part]));
  const kept = ours.flatMap(part => {
    const their = there.get(part.id);
    if (their) return [merge(part, their)];
    return isRemovedThere(part) ? [] : [part];
  });
  const added = theirs.filter(part => !here.has(part.id) && !isRemovedHere(part));
  return { kept, added };
}

/** The entries in the order and the supersets of `theirs`; those that it lacks go last. */
function inOrderOf(theirs: LocalWorkout, entries: Entry[]): Entry[] {
  const left = new Map(entries.map(entry => [entry.id, entry]));
  const there = theirs.exercises.flatMap(({ id, superset_group }) => {
    const entry = left.get(id);
    left.delete(id);
    return entry ? [{ ...entry, superset_group }] : [];
  });
  return [...there, ...left.values()];
}
