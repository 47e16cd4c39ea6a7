import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { partsOf } from '@/training-data/workout/untouched';

/** What an upload says of the workout as a whole. */
const wholeText = (workout: LocalWorkout | WorkoutDetail) =>
  JSON.stringify([
    workout.status,
    workout.started_at ?? null,
    workout.finished_at ?? null,
    workout.coach_note ?? null,
    (workout.exercises ?? []).map(entry => [
      entry.id,
      entry.exercise_id,
      entry.superset_group ?? null,
      entry.planned_sets ?? null,
      (entry.sets ?? []).map(set => set.id),
    ]),
  ]);

function sameParts(server: WorkoutDetail, local: LocalWorkout): Record<string, string> {
  const taken = partsOf(server);
  const own = Object.entries(partsOf(local));
  return Object.fromEntries(own.filter(([id, text]) => taken[id] === text));
}

/** The server has taken everything that this copy says. */
export const hasAll = (server: WorkoutDetail, local: LocalWorkout): boolean =>
  wholeText(server) === wholeText(local) &&
  Object.keys(sameParts(server, local)).length === Object.keys(partsOf(local)).length;

/**
 * What the server has taken as it stands here is no longer this phone's news: where a later copy of
 * the server differs, somebody else has changed it since.
 */
export function withAnswer(local: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  const { timesFrom, revertToPlan, ...workout } = local;
  const hasTimes =
    server.started_at === local.started_at && server.finished_at === local.finished_at;
  const hasNote = (server.coach_note ?? null) === local.coach_note;
  // Without a version of the server's it was a mere guess.
  const untouched = local.version ? local.untouched : {};
  return {
    ...workout,
    ...(timesFrom && !hasTimes && { timesFrom }),
    ...(revertToPlan && server.status !== 'planned' && { revertToPlan }),
    ...(hasNote && { coachNoteWritten: false }),
    untouched: { ...untouched, ...sameParts(server, local) },
  };
}
