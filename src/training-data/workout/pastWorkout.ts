import type { Catalog, SetRecord, WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise, OutboxEntry } from '@/records/workoutTypes';
import { withUpdatedFillIns, withFillSource } from '@/training-data/workout/handedOn';
import { canLog, newExercise, newSet, newWorkout } from '@/training-data/workout/localWorkout';
import { fromServer } from '@/training-data/workout/serverWorkout';
import { ticksIn } from '@/training-data/workout/trainedTimes';

/** The phone's own record as it is, a server record converted. */
export function asLocal(record: OutboxEntry | WorkoutDetail): OutboxEntry {
  return 'revision' in record ? record : fromServer(record);
}

export function newPastWorkout(profileId: string, start: Date, end: Date): LocalWorkout {
  return {
    ...newWorkout(profileId),
    status: 'done',
    started_at: start.toISOString(),
    finished_at: end.toISOString(),
    timed_by: 'hand',
  };
}

/** The completion time for sets that are logged after the workout. */
export function doneAt(workout: LocalWorkout, now = new Date()): string {
  return workout.finished_at ?? workout.started_at ?? now.toISOString();
}

/** Adds a done set with the values of the set before it. */
export function addDoneSet(workout: LocalWorkout, entryId: string): LocalWorkout {
  return changeEntry(workout, entryId, entry => {
    const last = entry.sets.at(-1);
    const completed_at = last?.completed_at ? doneAt(workout) : null;
    const set = { ...newSet(entry.sets.length + 1, last), completed_at };
    const noted = last && !completed_at ? withFillSource(entry, last, set) : entry;
    return { ...noted, sets: [...entry.sets, set] };
  });
}

export function addExercises(workout: LocalWorkout, exerciseIds: string[]): LocalWorkout {
  if (exerciseIds.length === 0) return workout;
  const count = workout.exercises.length;
  const added = exerciseIds.map((id, index) => newExercise(id, count + index));
  return { ...workout, exercises: [...workout.exercises, ...added] };
}

/** Typing the value that a set still lacked logs it; a change of its type or its tick never does. */
export function updateSet(
  workout: LocalWorkout,
  entryId: string,
  setId: string,
  patch: Partial<SetRecord>,
  catalogById: Catalog,
): LocalWorkout {
  return changeEntry(workout, entryId, entry => {
    if (!entry.sets.some(set => set.id === setId)) return entry;
    const kind = catalogById.get(entry.exercise_id)?.kind;
    const corrected = withUpdatedFillIns(entry, setId, patch);
    const sets = corrected.sets.map(set => {
      if (set.id !== setId) return set;
      const changed = { ...set, ...patch };
      const typed = !('set_type' in patch) && !('completed_at' in patch);
      return typed && !changed.completed_at && canLog(changed, kind)
        ? { ...changed, completed_at: doneAt(workout) }
        : changed;
    });
    return { ...corrected, sets };
  });
}

export function removeSet(workout: LocalWorkout, entryId: string, setId: string): LocalWorkout {
  return changeEntry(workout, entryId, entry => {
    const sets = entry.sets.filter(set => set.id !== setId);
    return sets.length === entry.sets.length ? entry : { ...withPlanned(entry, -1), sets };
  });
}

export function restoreSet(
  workout: LocalWorkout,
  entryId: string,
  set: SetRecord,
  index: number,
): LocalWorkout {
  return changeEntry(workout, entryId, entry => {
    if (entry.sets.some(other => other.id === set.id)) return entry;
    const place = Math.max(index, 0);
    const sets = [...entry.sets.slice(0, place), set, ...entry.sets.slice(place)];
    return { ...withPlanned(entry, 1), sets };
  });
}

function withPlanned(entry: LocalWorkoutExercise, step: number): LocalWorkoutExercise {
  if (entry.planned_sets == null) return entry;
  return { ...entry, planned_sets: Math.max(entry.planned_sets + step, 0) };
}

function changeEntry(
  workout: LocalWorkout,
  entryId: string,
  change: (entry: LocalWorkoutExercise) => LocalWorkoutExercise,
): LocalWorkout {
  const entry = workout.exercises.find(exercise => exercise.id === entryId);
  const changed = entry && change(entry);
  if (!changed || changed === entry) return workout;
  const exercises = workout.exercises.map(other => (other === entry ? changed : other));
  return { ...workout, exercises };
}

const withTicksMoved = ({ exercises }: LocalWorkout, moved: (instant: string) => string) =>
  exercises.map(entry => ({
    ...entry,
    sets: entry.sets.map(set =>
      set.completed_at ? { ...set, completed_at: moved(set.completed_at) } : set,
    ),
  }));

/** Moves the workout; its completions move along and stay between the new start and finish. */
export function retime<Workout extends LocalWorkout>(
  workout: Workout,
  startedAt: string,
  finishedAt: string | null,
): Workout {
  const start = Date.parse(startedAt);
  const end = finishedAt ? Date.parse(finishedAt) : Infinity;
  const shift = workout.started_at ? start - Date.parse(workout.started_at) : 0;
  const moved = (instant: string) =>
    new Date(Math.min(Math.max(Date.parse(instant) + shift, start), end)).toISOString();
  return {
    ...workout,
    started_at: startedAt,
    finished_at: finishedAt,
    timed_by: 'hand',
    exercises: withTicksMoved(workout, moved),
  };
}

/**
 * Corrects a start that lies after `end`, because the phone's clock ran ahead and was set right during the
 * workout: its length is the time that its sets took before and after. Other workouts stay as they are.
 */
export function withStartBefore(workout: LocalWorkout, end: number): LocalWorkout {
  const start = Date.parse(workout.started_at ?? '');
  if (!(start > end)) return workout;
  const ticks = ticksIn(workout).map(Date.parse);
  const isAhead = (tick: number) => tick >= start;
  const lastAhead = ticks.filter(isAhead).reduce((last, tick) => Math.max(last, tick), start);
  const setRight = ticks.filter(tick => !isAhead(tick)).reduce((a, b) => Math.min(a, b), end);
  const shift = setRight - lastAhead;
  const moved = (instant: string) =>
    isAhead(Date.parse(instant)) ? new Date(Date.parse(instant) + shift).toISOString() : instant;
  return {
    ...workout,
    started_at: new Date(start + shift).toISOString(),
    exercises: withTicksMoved(workout, moved),
  };
}

export function forSave<Copy extends LocalWorkout>(workout: Copy): Copy {
  return {
    ...workout,
    status: 'done',
    exercises: workout.exercises
      .filter(entry => entry.sets.length > 0)
      .map(({ handedOn: _seen, ...entry }, position) => ({
        ...entry,
        position,
        ...(entry.planned_sets != null && {
          planned_sets: Math.max(entry.planned_sets, entry.sets.length),
        }),
        sets: entry.sets.map((set, index) => ({ ...set, position: index + 1 })),
      })),
  };
}

export function hasDoneSets(workout: LocalWorkout): boolean {
  return workout.exercises.some(entry => entry.sets.some(set => set.completed_at));
}
