import { dayKey } from '@/foundation/language/days';
import { isDeepEqual } from '@/foundation/store/isDeepEqual';
import type { WorkoutDetail, WorkoutLead, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { plannedSetCount, isWarmup } from '@/training-data/workout/localWorkout';

/** The athlete's workout that a coach records on this phone. */
export interface LedWorkout {
  profileId: string;
  /** Display name of the athlete's diary. */
  name: string;
  workoutId: string;
  done?: number;
  total?: number;
}

export interface LedWorkoutFacts {
  /** The selected diary is another person's. */
  foreign: boolean;
  profileId: string | null;
  name: string;
  /** Null unless the active workout belongs to the selected diary. */
  activeId: string | null;
  loaded: boolean;
  done?: number | null;
  total?: number | null;
}

const LEAD_MS = 30 * 60_000;

export function coachIsLeading(lead: WorkoutLead | null | undefined, now: number): boolean {
  return Boolean(lead?.coach && lead.active) && now - Date.parse(lead?.last_at ?? '') < LEAD_MS;
}

/** The athlete records it himself. `lead` is null as long as no coach has ever recorded the workout. */
export const isRecordedByAthlete = ({ status, lead }: Pick<WorkoutListItem, 'status' | 'lead'>) =>
  status === 'in_progress' && (lead === null || lead?.coach === false);

/** The athlete has taken over what a coach's phone records, and all of it is sent. */
export function shouldRelease(
  coachView: boolean,
  ledByCoach: boolean | null | undefined,
  revision: number,
  syncedRevision: number,
): boolean {
  return coachView && ledByCoach === false && syncedRevision >= revision;
}

/**
 * Somebody else records or has recorded it. `lead` is null for the athlete, as above, and undefined in a
 * row that the phone has made by itself.
 */
export const isRecordedByOthers = (
  { lead }: Pick<WorkoutListItem, 'lead'>,
  userId: string | undefined,
): boolean => lead !== undefined && lead?.user_id !== userId;

/** Somebody else has finished what this account was recording. */
export function isEndedByOthers(
  workout: Pick<WorkoutListItem, 'status' | 'lead'> | undefined,
  userId: string | undefined,
): boolean {
  return workout?.status === 'done' && isRecordedByOthers(workout, userId);
}

/** Day keys: the chosen days that are free or may be planned once more. */
export function assignmentDays(
  chosen: readonly string[],
  taken: Iterable<string>,
  kept: Iterable<string>,
): string[] {
  const closed = new Set(taken);
  for (const day of kept) closed.delete(day);
  return chosen.filter(day => !closed.has(day));
}

/** Only who recorded a workout may go on with it, on the day it was finished. */
export function canResumeToday(
  workout: Pick<WorkoutDetail, 'status' | 'lead' | 'finished_at'>,
  userId: string | null | undefined,
  now = new Date(),
): boolean {
  const { status, lead, finished_at: finishedAt } = workout;
  const recorded = status === 'done' && lead?.coach && lead.user_id === userId;
  if (!userId || !recorded || !finishedAt) return false;
  return dayKey(new Date(finishedAt)) === dayKey(now);
}

export const doneSetCount = (workout: LocalWorkout | null): number | undefined =>
  workout?.exercises.flatMap(entry => entry.sets).filter(set => set.completed_at && !isWarmup(set))
    .length;

export const totalSetCount = (workout: LocalWorkout | null): number | undefined =>
  workout ? plannedSetCount(workout.exercises) : undefined;

/**
 * The led workout after a change in the app; the same object when nothing of it has changed.
 * Another diary, or one that still loads, doesn't change it.
 */
export function nextLed(previous: LedWorkout | null, facts: LedWorkoutFacts): LedWorkout | null {
  const { profileId, name, activeId } = facts;
  if (!facts.foreign || !profileId || !facts.loaded) return previous;
  if (!activeId) return previous?.profileId === profileId ? null : previous;
  const counts = facts.total == null ? {} : { done: facts.done ?? 0, total: facts.total };
  const next: LedWorkout = { profileId, name, workoutId: activeId, ...counts };
  return previous && isDeepEqual(previous, next) ? previous : next;
}

export function blockedByLed(
  led: LedWorkout | null,
  profileId: string | null | undefined,
): boolean {
  return led !== null && Boolean(profileId) && led.profileId !== profileId;
}

export function ledLine(led: LedWorkout): string {
  const line = `Идёт: ${led.name}`;
  return led.total ? `${line} · ${led.done ?? 0} из ${led.total} подходов` : line;
}
