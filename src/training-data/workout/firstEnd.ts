import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, WorkoutTimes } from '@/records/workoutTypes';

const timesOf = ({ started_at, finished_at }: Partial<WorkoutTimes>): WorkoutTimes => ({
  started_at: started_at ?? null,
  finished_at: finished_at ?? null,
});

/** The times of a workout that somebody else has ended while it still runs here. */
export function theirEnd(ours: LocalWorkout, theirs: WorkoutDetail): WorkoutTimes | undefined {
  return ours.status === 'in_progress' && theirs.status === 'done' ? timesOf(theirs) : undefined;
}

/**
 * A workout that was ended on two phones keeps the earlier end: forgotten on one phone in the
 * evening, it must not last until the morning. Only times from the editor win over that.
 */
export function firstEnd(ours: LocalWorkout, theirs: WorkoutDetail): WorkoutTimes {
  const isOurs =
    theirs.status !== 'done' ||
    ours.status !== 'done' ||
    ours.timesFrom === 'editor' ||
    (ours.timesFrom === 'finish' && isEarlier(ours.finished_at, theirs.finished_at));
  return timesOf(isOurs ? ours : theirs);
}

function isEarlier(a: string | null, b: string | null | undefined): boolean {
  return a !== null && b != null && Date.parse(a) < Date.parse(b);
}
