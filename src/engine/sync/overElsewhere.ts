import type { WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';

/** Whoever has touched nothing for so long isn't resting between two sets. */
const QUIET_MS = 10 * 60_000;

/**
 * Whether a workout that runs on this phone, and of which all is sent, is over: ended or taken back to
 * its plan elsewhere. `theirs` is the server's copy, not older than the phone's. Whoever has gone on
 * here after the end, or trains here while his coach ends it, keeps it.
 */
export function isOverElsewhere(
  { theirEnd, editedAt, exercises }: LocalWorkout,
  { status, finished_at, lead }: Pick<WorkoutListItem, 'status' | 'finished_at' | 'lead'>,
  now: number,
): boolean {
  if (status !== 'done') return status === 'planned';
  // An older version of the app has kept only the times of the ticks.
  const ticks = exercises.flatMap(({ sets }) =>
    sets.map(set => Date.parse(set.completed_at ?? '')),
  );
  const last = editedAt ?? Math.max(0, ...ticks.filter(Number.isFinite));
  // Without a known end, nothing was sent from here since.
  const hasGoneOn = theirEnd && !(finished_at && last < Date.parse(finished_at));
  return !hasGoneOn && (!lead?.coach || now - last > QUIET_MS);
}
