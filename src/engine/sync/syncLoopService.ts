import { ApiError } from '@/api/errors';
import type { EnginePorts, WorkoutDesk } from '@/engine/enginePorts';
import { classify, conflictOf, nextFailure, STAYS_FINISHED } from '@/engine/sync/syncErrors';
import { createUploads } from '@/engine/sync/uploadsService';
import { typo } from '@/foundation/language/russian';
import type { LocalWorkout, OutboxEntry, SyncFailure } from '@/records/workoutTypes';

const RETRY_MS = 15_000;
const AFTER_EDIT_MS = 700;
const AFTER_HOLD_MS = 50;

export type SyncLoop = ReturnType<typeof createSyncLoop>;

/** What one run has met so far. */
interface Run {
  force: boolean;
  /** The diary and account are still those of the start; otherwise nothing more may be written. */
  current: () => boolean;
  offline: boolean;
  retry: boolean;
  changed: boolean;
}

export function isDirty(workout: LocalWorkout | null): workout is LocalWorkout {
  return workout !== null && workout.syncedRevision < workout.revision;
}

/** Sends what waits: deletes, then the outbox, then the active workout. Runs never overlap. */
export function createSyncLoop(
  desk: WorkoutDesk,
  ports: Pick<EnginePorts, 'server' | 'clock' | 'storage' | 'details'>,
  refreshHistory: () => Promise<void>,
) {
  const { server, clock, storage } = ports;
  const uploads = createUploads(desk, ports);
  const retry = timer(() => schedule());
  const afterEdit = timer(() => schedule());
  const afterHold = timer(() => schedule());
  const deleteFailures = new Map<string, SyncFailure>();
  let activeFailure: SyncFailure | null = null;
  let runs: Promise<void> = Promise.resolve();
  let queued = false;
  let forced = false;

  function timer(run: () => void) {
    let cancel = () => {};
    return {
      stop: () => cancel(),
      start(ms: number) {
        cancel();
        cancel = clock.after(ms, run);
      },
    };
  }

  const isHeld = () => clock.now() < desk.hold.until;

  /** Asks for a run. One that waits to start serves every request made meanwhile. */
  function schedule(force = false) {
    forced ||= force;
    if (queued) return;
    queued = true;
    runs = runs.then(start).catch(() => undefined); // The next run starts from what is stored.
  }

  async function start() {
    queued = false;
    const force = forced;
    forced = false;
    retry.stop(); // This run is the next try.
    const { active, outbox, pendingDeletes, syncState } = desk.get();
    if (isDirty(active) && isHeld()) {
      afterHold.start(desk.hold.until - clock.now() + AFTER_HOLD_MS);
    }
    const hasWork =
      outbox.some(entry => force || !entry.syncFailure?.parked) ||
      pendingDeletes.some(id => force || !deleteFailures.get(id)?.parked) ||
      (isDirty(active) && !isHeld());
    if (hasWork) {
      desk.publish({ syncState: 'syncing' });
      await flush(force);
    } else if (syncState === 'syncing') {
      desk.publish({ syncState: 'idle' }); // Left by a run that a change of diary has stopped.
    }
  }

  async function flush(force: boolean) {
    const { scope } = desk.get();
    if (!scope) return;
    const current = () => desk.get().scope === scope;
    const run: Run = { force, current, offline: false, retry: false, changed: false };
    // Only what is on the phone is sent: a crash must not leave the server ahead of it.
    await storage.settled();
    for (const step of [sendDeletes, sendOutbox, sendActive]) {
      if (!run.offline) await step(run);
      if (!current()) return;
    }
    desk.publish({
      syncState: run.offline ? 'offline' : activeFailure ? 'error' : 'idle',
      syncError: activeFailure?.message ?? '',
    });
    if (run.offline || run.retry) retry.start(RETRY_MS);
    if (run.changed) void refreshHistory();
  }

  async function sendDeletes(run: Run) {
    for (const id of desk.get().pendingDeletes) {
      const failure = deleteFailures.get(id);
      if (!run.current()) return;
      if ((failure?.parked && !run.force) || !desk.get().pendingDeletes.includes(id)) continue;
      const refusal = await sendDelete(id, run).then(() => null, classify);
      if (!run.current()) return;
      if (refusal?.kind === 'network') {
        run.offline = true;
        return;
      }
      if (refusal && !refusal.permanent) {
        const next = nextFailure(failure, refusal);
        deleteFailures.set(id, next);
        run.retry ||= !next.parked;
        continue;
      }
      deleteFailures.delete(id);
      uploads.deleted(id);
      run.changed = true;
    }
  }

  /** Deleted while it was planned or running, the workout may have been finished elsewhere: it stays. */
  async function sendDelete(id: string, run: Run) {
    const { scope } = desk.get();
    if (scope && (await storage.isDeletedUnfinished(scope.profile, id))) {
      const found = await server.getWorkout(id).catch((error: unknown) => {
        const refusal = classify(error);
        if (refusal.kind === 'network' || !refusal.permanent) throw error;
        return null; // An upload may still be on its way there: the delete must follow it.
      });
      if (!run.current()) return;
      if (found?.status === 'done') {
        desk.publish({ syncNotice: STAYS_FINISHED });
        return;
      }
    }
    await server.deleteWorkout(id);
  }

  async function sendOutbox(run: Run) {
    for (const { id, revision } of desk.get().outbox) {
      if (!run.current()) return;
      const entry = desk.get().outbox.find(one => one.id === id && one.revision === revision);
      if (!entry || (entry.syncFailure?.parked && !run.force)) continue;
      try {
        await sendEntry(entry, run);
        run.changed = true;
      } catch (error) {
        if (!run.current()) return;
        if (conflictOf(error)?.code === 'workout_finished') {
          uploads.drop(entry);
          desk.publish({
            syncNotice: typo('Тренировка уже завершена, поэтому в план она не вернулась'),
          });
          run.changed = true;
          continue;
        }
        const refusal = classify(error);
        if (refusal.kind === 'network') {
          run.offline = true;
          return;
        }
        const failure = nextFailure(entry.syncFailure, refusal);
        uploads.failed(entry, failure);
        run.retry ||= !failure.parked;
      }
    }
  }

  async function sendEntry(entry: OutboxEntry, run: Run) {
    if (entry.coachAction === 'note') {
      const response = await server.putCoachNote(entry.id, entry.coach_note);
      if (run.current()) uploads.noteAccepted(entry, response);
      return;
    }
    const { response, sent } = await uploads.putRebased(entry);
    if (!run.current()) return;
    if (sent.status === 'planned' && response.status !== 'planned') {
      throw new ApiError(409, 'Сервер не вернул тренировку в план');
    }
    uploads.accepted(sent, response);
  }

  async function sendActive(run: Run) {
    const { active } = desk.get();
    const parked = activeFailure?.parked && activeFailure.revision === active?.revision;
    if (isDirty(active) && !isHeld() && (run.force || !parked)) {
      try {
        const { response, sent } = await uploads.putRebased(active);
        if (!run.current()) return;
        activeFailure = null;
        uploads.accepted(sent, response);
      } catch (error) {
        if (!run.current()) return;
        const refusal = classify(error);
        if (refusal.kind === 'network') {
          run.offline = true;
        } else if (desk.get().active?.id === active.id) {
          // A new edit gives a parked workout new chances.
          const previous = activeFailure?.parked ? null : activeFailure;
          activeFailure = { ...nextFailure(previous, refusal), revision: active.revision };
          run.retry ||= !activeFailure.parked;
        }
      }
    }
  }

  let lastActive = desk.get().active;
  desk.subscribe(() => {
    const { active } = desk.get();
    if (active === lastActive) return;
    if (active?.id !== lastActive?.id) activeFailure = null;
    lastActive = active;
    if (isDirty(active)) afterEdit.start(AFTER_EDIT_MS);
  });

  return {
    schedule,
    stop() {
      for (const one of [retry, afterEdit, afterHold]) one.stop();
    },
  };
}
