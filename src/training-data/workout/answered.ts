import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { isUntouched, partsOf } from '@/training-data/workout/untouched';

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

/**
 * The copy here may be older than what this phone has sent last: a coach's comment that has waited
 * brings one back. In a set that was changed on it since, the tick that was sent is nobody else's news.
 */
export function withSentTicks(local: LocalWorkout, sent: WorkoutDetail): LocalWorkout {
  const sets = new Map(local.exercises.flatMap(entry => entry.sets.map(set => [set.id, set])));
  const takenBack = { ...local.takenBack };
  for (const { id, completed_at } of (sent.exercises ?? []).flatMap(entry => entry.sets ?? [])) {
    const set = sets.get(id);
    const times = takenBack[id] ?? [];
    const isChanged = set?.completed_at ? !isUntouched.set(local, set) : times.length > 0;
    if (!completed_at || !isChanged || set?.completed_at === completed_at) continue;
    if (!times.includes(completed_at)) takenBack[id] = [...times, completed_at];
  }
  return { ...local, takenBack };
}
