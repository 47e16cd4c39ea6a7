import type { CatalogExercise, IntensityLevel, SetRecord } from '@/records/workoutRecords';
import type { ExerciseView, LocalWorkout } from '@/records/workoutTypes';
import { isWarmup } from '@/training-data/workout/localWorkout';
import { doneAt, updateSet } from '@/training-data/workout/pastWorkout';

type Catalog = ReadonlyMap<string, CatalogExercise>;

/** The start and end that a link gives; none when they are no instants. */
export function linkedTimes(start: string, end: string): { start: Date; end: Date } | null {
  const times = { start: new Date(start), end: new Date(end) };
  const known = !Number.isNaN(times.start.getTime()) && !Number.isNaN(times.end.getTime());
  return known ? times : null;
}

interface SetPlace {
  set: SetRecord;
  index: number;
  /** Among the working sets, from 1; null for a warm-up. */
  number: number | null;
}

export function findSet(workout: LocalWorkout, entryId: string, setId: string): SetPlace | null {
  const sets = workout.exercises.find(entry => entry.id === entryId)?.sets ?? [];
  const index = sets.findIndex(({ id }) => id === setId);
  const set = sets[index];
  if (!set) return null;
  const working = sets.slice(0, index + 1).filter(one => !isWarmup(one)).length;
  return { set, index, number: isWarmup(set) ? null : working };
}

/** Ticked afterwards, a set was done when the workout ended. */
export function toggleDone(
  workout: LocalWorkout,
  entryId: string,
  setId: string,
  catalogById: Catalog,
): LocalWorkout {
  const place = findSet(workout, entryId, setId);
  const completed_at = place?.set.completed_at ? null : doneAt(workout);
  return updateSet(workout, entryId, setId, { completed_at }, catalogById);
}

export function chooseIntensity(
  workout: LocalWorkout,
  entryId: string,
  intensity_level: IntensityLevel | null,
): LocalWorkout {
  const exercises = workout.exercises.map(entry =>
    entry.id === entryId ? { ...entry, intensity_level, intensity_source: 'user' as const } : entry,
  );
  return { ...workout, exercises };
}

export function withoutExercise(workout: LocalWorkout, entryId: string): LocalWorkout {
  return { ...workout, exercises: workout.exercises.filter(({ id }) => id !== entryId) };
}

interface EditedCounts {
  done: number;
  total: number;
  exercises: number;
}

/** Working sets only. */
export function countsOf(views: readonly ExerciseView[]): EditedCounts {
  return {
    done: views.reduce((total, view) => total + view.doneCount, 0),
    total: views.reduce((total, view) => total + view.setCount, 0),
    exercises: views.length,
  };
}
