import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { noteAfter } from '@/training-data/workout/coachNote';
import { isEndedHere } from '@/training-data/workout/firstEnd';
import { isUntouched, partsOf } from '@/training-data/workout/untouched';
import {
  ENTRY_FIELDS,
  fieldsOf,
  SET_FIELDS,
  WORKOUT_FIELDS,
} from '@/training-data/workout/workoutFields';

const wholeText = (workout: LocalWorkout | WorkoutDetail) =>
  JSON.stringify([
    fieldsOf(workout, WORKOUT_FIELDS),
    (workout.exercises ?? []).map(entry => [
      entry.id,
      fieldsOf(entry, ENTRY_FIELDS),
      (entry.sets ?? []).map(set => [set.id, fieldsOf(set, SET_FIELDS)]),
    ]),
  ]);

/** True when the server has every value of this phone's copy. */
export const hasAll = (server: WorkoutDetail, local: LocalWorkout): boolean =>
  wholeText(server) === wholeText(local);

function sameParts(server: WorkoutDetail, local: LocalWorkout): Record<string, string> {
  const taken = partsOf(server);
  const own = Object.entries(partsOf(local));
  return Object.fromEntries(own.filter(([id, text]) => taken[id] === text));
}

/**
 * Parts that the server has taken exactly as they stand here count as unchanged on this phone:
 * where a later server copy differs, somebody else has changed them since.
 */
export function withAnswer(local: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  const { timesFrom, revertToPlan, begunAnew, ...workout } = local;
  const hasTimes =
    server.started_at === local.started_at && server.finished_at === local.finished_at;
  // Without a version from the server, `untouched` was only a guess.
  const untouched = local.version ? local.untouched : {};
  return {
    ...workout,
    ...(timesFrom && !hasTimes && { timesFrom }),
    ...(isEndedHere(local) && { endedHere: server.status !== 'done' }),
    ...(begunAnew && server.started_at !== local.started_at && { begunAnew }),
    ...(revertToPlan && server.status !== 'planned' && { revertToPlan }),
    ...noteAfter(local, server.coach_note),
    untouched: { ...untouched, ...sameParts(server, local) },
  };
}

/**
 * `local` may be older than `sent`, this phone's last upload, because a coach's comment that waited
 * brings an old copy back. In sets changed in `local`, the ticks of that upload are noted as this
 * phone's own, so that they don't count as news from somebody else.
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
