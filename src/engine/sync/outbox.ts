import type { LocalWorkout, OutboxEntry } from '@/records/workoutTypes';
import { withTakenBack } from '@/training-data/workout/takenBack';

/** The entry that returns a discarded workout to its plan. */
export function revertToPlan(active: LocalWorkout): OutboxEntry {
  const {
    plan: _plan,
    syncFailure: _failure,
    theirEnd: _end,
    // It goes back as it was, whatever the server has got of the workout.
    untouched: _untouched,
    ...plan
  } = active.plan ?? active;
  // What the server has seen since the start matters when the plan is started or edited again.
  const since = new Map(active.exercises.map(entry => [entry.id, entry]));
  return withTakenBack(active, {
    ...plan,
    revertToPlan: true,
    version: active.version ?? plan.version ?? null,
    status: 'planned',
    started_at: null,
    finished_at: null,
    coach_note: active.coach_note,
    ...(active.coachNoteWritten && { coachNoteWritten: true }),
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
    coachAction,
    coachNoteSeen: _seen,
    coachAccount: _account,
    athleteName: _athlete,
    ...plan
  } = entry;
  const wroteNote = coachAction === 'note' || (coachAction === 'plan' && entry.coach_note);
  return {
    plan: wroteNote ? { ...plan, coachNoteWritten: true } : plan,
    outbox: without(outbox, id),
  };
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
    // The server still has it running and takes no plan for it without this.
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

/** A coach's comment that waits for this workout goes up with the workout that takes its place. */
export function withQueuedNote(outbox: OutboxEntry[], workout: LocalWorkout): LocalWorkout {
  const queued = outbox.find(entry => entry.id === workout.id);
  if (!queued || !(queued.coachAction === 'note' || queued.coachNoteWritten)) return workout;
  return { ...workout, coach_note: queued.coach_note, coachNoteWritten: true };
}

function without(outbox: OutboxEntry[], id: string): OutboxEntry[] {
  return outbox.filter(entry => entry.id !== id);
}
