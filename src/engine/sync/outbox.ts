import type { LocalWorkout, OutboxEntry } from '@/records/workoutTypes';
import { hasOwnNote } from '@/training-data/workout/coachNote';
import { withEditNoted } from '@/training-data/workout/merging/notedEdits';

/** The entry that returns a discarded workout to its plan. */
export function revertToPlan(active: LocalWorkout): OutboxEntry {
  const {
    plan: _plan,
    syncFailure: _failure,
    theirEnd: _end,
    editedAt: _edited,
    untouched,
    ...plan
  } = active.plan ?? active;
  // Once the server has got the workout, its copy holds values that the plan never had.
  const isUnsent = active.plan && (active.version ?? 0) === (plan.version ?? 0);
  // What the server has seen since the start matters when the plan is started or edited again.
  const since = new Map(active.exercises.map(entry => [entry.id, entry]));
  const reverted = withEditNoted(active, {
    ...plan,
    revertToPlan: true,
    version: active.version ?? plan.version ?? null,
    status: 'planned',
    started_at: null,
    finished_at: null,
    coach_note: active.coach_note,
    coachNoteSeen: active.coachNoteSeen,
    ...(active.observedFacts && { observedFacts: active.observedFacts }),
    ...(active.takenBack && { takenBack: active.takenBack }),
    exercises: plan.exercises.map(entry => {
      const { server, server_set_ids } = since.get(entry.id) ?? entry;
      return {
        ...entry,
        ...(server && { server, server_set_ids }),
        sets: entry.sets.map(set => ({ ...set, completed_at: null })),
      };
    }),
    revision: Math.max(active.revision, plan.revision) + 1,
    syncedRevision: 0,
  });
  return isUnsent ? { ...reverted, untouched } : reverted;
}

/** Takes a waiting plan out of the outbox; null when none waits under this id. */
export function takePlanToStart(
  outbox: OutboxEntry[],
  id: string,
): { plan: LocalWorkout; outbox: OutboxEntry[] } | null {
  const entry = outbox.find(queued => queued.id === id);
  if (!entry) return null;
  const {
    plan: _plan,
    syncFailure: _failure,
    revertToPlan: _revert,
    coachAction: _action,
    coachAccount: _account,
    athleteName: _athlete,
    ...plan
  } = entry;
  return { plan, outbox: without(outbox, id) };
}

/** Replaces the entry of the same workout; a replaced one never has the higher revision. */
export function queueWorkout(outbox: OutboxEntry[], workout: OutboxEntry): OutboxEntry[] {
  const { syncFailure: _failure, ...entry } = workout;
  const replaced = outbox.find(queued => queued.id === workout.id);
  const revision = Math.max(workout.revision, (replaced?.revision ?? 0) + 1);
  return [...without(outbox, workout.id), { ...entry, revision }];
}

export function queuePlan(outbox: OutboxEntry[], workout: OutboxEntry): OutboxEntry[] {
  const replaced = outbox.find(queued => queued.id === workout.id);
  return queueWorkout(outbox, {
    ...workout,
    status: 'planned',
    // Without this the server refuses the plan, because it still has the workout running.
    ...(replaced?.revertToPlan && { revertToPlan: true }),
  });
}

export function queueDelete(
  outbox: OutboxEntry[],
  deletes: string[],
  id: string,
): { outbox: OutboxEntry[]; deletes: string[] } {
  return { outbox: without(outbox, id), deletes: [...deletes.filter(other => other !== id), id] };
}

/** The workout takes over a coach's waiting comment, whose entry it will replace. */
export function withQueuedNote(outbox: OutboxEntry[], workout: LocalWorkout): LocalWorkout {
  const queued = outbox.find(entry => entry.id === workout.id);
  if (!queued || !hasOwnNote(queued)) return workout;
  return { ...workout, coach_note: queued.coach_note, coachNoteSeen: queued.coachNoteSeen ?? null };
}

function without(outbox: OutboxEntry[], id: string): OutboxEntry[] {
  return outbox.filter(entry => entry.id !== id);
}
