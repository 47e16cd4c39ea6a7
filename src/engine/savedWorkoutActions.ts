import type { DeletedWorkout, EnginePorts } from '@/engine/enginePorts';
import type { RestKeeper } from '@/engine/rest/restService';
import {
  queueDelete,
  queuePlan,
  queueWorkout,
  revertToPlan,
  withQueuedNote,
} from '@/engine/sync/outbox';
import { STAYS_CHANGED, STAYS_FINISHED } from '@/engine/sync/syncErrors';
import type { SyncLoop } from '@/engine/sync/syncLoopService';
import type { WorkoutDesk } from '@/engine/workoutDeskStore';
import type { LocalWorkout, OutboxEntry, WorkoutOperations } from '@/records/workoutTypes';
import { withNote } from '@/training-data/workout/coachNote';
import { autoIntensity } from '@/training-data/workout/exerciseView';
import { startedFromPlan } from '@/training-data/workout/localWorkout';
import { endedWith, isEndedHere } from '@/training-data/workout/merging/mergedTimes';
import { withUndoNoted, withEditNoted } from '@/training-data/workout/merging/notedEdits';
import { asLocal, begunBefore, newPastWorkout, retime } from '@/training-data/workout/pastWorkout';

/** Ends the active workout, and queues finished workouts, plans, deletes and a coach's comments. */
export function createSavedWorkoutActions(
  desk: WorkoutDesk,
  { clock, storage, details, deletePulse, onCoachPlan }: EnginePorts,
  rest: RestKeeper,
  { schedule, release }: SyncLoop,
  refreshHistory: () => Promise<void>,
) {
  function endRestAndHold() {
    rest.operations.stopRest();
    release();
  }

  const atEnd = (entry: OutboxEntry) => (outbox: OutboxEntry[]) => [
    ...outbox.filter(({ id }) => id !== entry.id),
    entry,
  ];

  /** Queues a workout for its upload. It is wanted again, so an earlier delete is dropped. */
  function queue(entry: OutboxEntry, change = atEnd(entry)) {
    desk.beforeAnswer.delete(entry.id);
    const { diary } = desk.get();
    const owner = entry.coachAccount ? diary : entry.profile_id;
    if (!owner) return;
    desk.changeQueue(owner, ({ outbox, deletes }) => ({
      outbox: change(outbox),
      deletes: deletes.includes(entry.id) ? deletes.filter(id => id !== entry.id) : deletes,
    }));
    schedule();
  }

  function dropPulse(profileId: string, workoutId: string) {
    // A failure here must not disturb the deletion of the workout itself.
    deletePulse(profileId, workoutId).catch(() => undefined);
  }

  function remove(profileId: string, deleted: DeletedWorkout) {
    storage.noteDelete(profileId, deleted);
    desk.changeQueue(profileId, now => queueDelete(now.outbox, now.deletes, deleted.id));
    schedule();
  }

  /** Deletes what the list says is finished elsewhere: in sight until the server has told. */
  function leaveFinished({ id, profile_id }: LocalWorkout) {
    const doubtfulDeletes = new Set([...desk.get().doubtfulDeletes, id]);
    desk.publish({ syncNotice: STAYS_FINISHED, doubtfulDeletes });
    remove(profile_id, { id, isFinished: false });
  }

  /** Deletes a plan of a diary that isn't open any more since the user chose to delete it. */
  function removeElsewhere(diary: string, workoutId: string) {
    remove(diary, { id: workoutId, isFinished: false, isPlan: true });
    const { scope, outbox } = desk.get();
    // A coach's own entries are in memory whichever diary is open, so the plan may be among them.
    if (!scope || !outbox.some(({ id }) => id === workoutId)) return;
    desk.changeQueue(scope.profile, queue => ({
      ...queue,
      outbox: queue.outbox.filter(({ id }) => id !== workoutId),
    }));
  }

  /** The server's version that the user has seen; undefined if the workout was never sent. */
  function seenVersion(workoutId: string): number | undefined {
    const { outbox, serverRows } = desk.get();
    const waiting = outbox.find(({ id }) => id === workoutId);
    if (waiting) return waiting.version ?? undefined;
    const row = serverRows.find(({ id }) => id === workoutId);
    return row && (details.cachedWorkout(row)?.version ?? row.version);
  }

  function removeSaved(workoutId: string, isFinished: boolean, isPlan = false) {
    const { diary, lastFinished } = desk.get();
    if (!diary) return;
    const doubtfulDeletes = new Set(desk.get().doubtfulDeletes);
    if (doubtfulDeletes.delete(workoutId)) desk.publish({ doubtfulDeletes });
    dropPulse(diary, workoutId);
    remove(diary, { id: workoutId, isFinished, isPlan, version: seenVersion(workoutId) });
    if (lastFinished?.id === workoutId) desk.publish({ lastFinished: null });
  }

  /** Adds to an edited workout what is known of the copy before it, such as its version. */
  function onTopOfWaiting(edited: LocalWorkout): LocalWorkout {
    const { outbox } = desk.get();
    const waiting = outbox.find(({ id }) => id === edited.id);
    // The editor may have been opened before or after the phone took in the changes of others, so
    // the copy from that time is looked for.
    const isOfWaiting = waiting && (waiting.version || null) === (edited.version || null);
    const before = isOfWaiting ? waiting : (desk.beforeAnswer.get(edited.id) ?? waiting);
    if (!before) return edited;
    const version = edited.version ?? before.version;
    const takenBack = { ...before.takenBack, ...edited.takenBack };
    const known = { ...edited, version, takenBack };
    const noted = withEditNoted(before, known);
    // If no copy waits any more, differences may be the server's and no edits of this phone.
    const { untouched } = waiting ? noted : edited;
    return withQueuedNote(outbox, { ...noted, untouched });
  }

  /** An edited workout goes up whole, also when only the coach's comment had been waiting. */
  function asEdit(workout: LocalWorkout, revision: number): LocalWorkout {
    const waiting = desk.get().outbox.find(({ id }) => id === workout.id);
    const edited = {
      ...onTopOfWaiting(workout),
      // After an answer the times are the server's, and the workout is ended there.
      timesFrom: workout.timesFrom === 'editor' ? workout.timesFrom : waiting?.timesFrom,
      endedHere: waiting && isEndedHere(waiting),
    };
    const { syncFailure: _failure, coachAction: _action, ...record } = edited;
    const { coachAccount: _account, athleteName: _athlete, ...own } = record;
    return { ...own, revision };
  }

  const operations = {
    finish: () => operations.finishFromWatch(clock.now()),
    finishFromWatch(atMs) {
      const { active, catalogById, oneRms, outbox } = desk.get();
      if (!active) return;
      const { plan: _plan, editedAt: _edited, theirEnd, ...workout } = begunBefore(active, atMs);
      const ended = withEditNoted(active, {
        ...workout,
        status: 'done',
        finished_at: workout.workoutTimerEnabled === false ? null : new Date(atMs).toISOString(),
        timesFrom: 'finish',
        endedHere: true,
        ...(theirEnd && endedWith(theirEnd, workout, workout.exercises)),
        exercises: workout.exercises
          .filter(entry => entry.sets.length > 0)
          .map(entry => ({ ...entry, planned_sets: entry.sets.length })),
        revision: workout.revision + 1,
      });
      const finished = autoIntensity(withQueuedNote(outbox, ended), catalogById, oneRms);
      desk.publish({ lastFinished: finished });
      endRestAndHold();
      queue(finished);
      desk.setActive(null);
    },
    discard() {
      endRestAndHold();
      const { active, outbox, serverRows } = desk.get();
      if (!active) return;
      const known = serverRows.find(({ id }) => id === active.id);
      // If somebody else has finished the workout, the list has it in the same or a newer version.
      // A finished workout that was reopened here has a higher one.
      if (known?.status === 'done' && known.version >= (active.version ?? 0)) {
        leaveFinished(active);
      } else if (startedFromPlan(active)) {
        dropPulse(active.profile_id, active.id);
        queue(withUndoNoted(active, revertToPlan(withQueuedNote(outbox, active))));
      } else {
        dropPulse(active.profile_id, active.id);
        const version = active.version ?? undefined;
        remove(active.profile_id, { id: active.id, isFinished: false, version });
      }
      desk.setActive(null);
    },

    editFinishedTimes(workoutId, startedAt, finishedAt) {
      const { outbox, lastFinished } = desk.get();
      const shown = lastFinished?.id === workoutId ? lastFinished : null;
      const base = outbox.find(({ id }) => id === workoutId) ?? (shown && asLocal(shown));
      if (!base) return;
      const record = asEdit(retime(base, startedAt, finishedAt), base.revision + 1);
      queue(record, entries =>
        entries.some(({ id }) => id === workoutId)
          ? entries.map(entry => (entry.id === workoutId ? record : entry))
          : [...entries, record],
      );
      if (shown) desk.publish({ lastFinished: record });
    },
    draftPastWorkout(start, end) {
      const { diary } = desk.get();
      return diary ? newPastWorkout(diary, start, end) : null;
    },
    saveFinished(workout, writeIntensity = false) {
      const { outbox, catalogById, oneRms } = desk.get();
      const queued = outbox.find(({ id }) => id === workout.id)?.revision ?? 0;
      const record = autoIntensity(
        { ...asEdit(workout, Math.max(workout.revision, queued) + 1), status: 'done' },
        catalogById,
        oneRms,
        writeIntensity ? 'write' : 'recount',
      );
      queue(record);
      desk.publish({ lastFinished: record });
    },
    savePlan(workout) {
      const { profile, account, active } = desk.get();
      if (active?.id === workout.id) return; // The plan is being carried out.
      const plan = onTopOfWaiting(workout);
      // The editor may have been opened in another diary than the one that is open now.
      const isHere = profile?.id === workout.profile_id;
      const forAthlete = isHere && profile.relationship === 'coach' && account;
      const entry: OutboxEntry = forAthlete
        ? {
            ...plan,
            coachAction: 'plan',
            coachAccount: account,
            athleteName: profile.display_name,
            assigned_by_user_id: plan.assigned_by_user_id ?? account,
          }
        : plan;
      queue(entry, entries => queuePlan(entries, entry));
      if (forAthlete) onCoachPlan();
    },
    deletePlan(workoutId, diaryId) {
      const { diary, rows, active } = desk.get();
      if (diaryId && diaryId !== diary) {
        removeElsewhere(diaryId, workoutId);
        return;
      }
      // The user has seen a plan: what was made of it since stays.
      const status =
        active?.id === workoutId ? active.status : rows.find(({ id }) => id === workoutId)?.status;
      if (status && status !== 'planned') {
        desk.publish({ syncNotice: status === 'done' ? STAYS_FINISHED : STAYS_CHANGED });
        return;
      }
      removeSaved(workoutId, false, true);
    },
    /** The user has seen it finished, whatever the list still says. */
    deleteFinished: workoutId => removeSaved(workoutId, true),

    saveCoachNote(workout, note) {
      const { account, profile, scope, outbox, active } = desk.get();
      if (!account || !scope || workout.profile_id !== profile?.id) return;
      if (active?.id === workout.id) {
        desk.updateActive(now => withNote(now, note));
        return;
      }
      const waiting = outbox.find(({ id }) => id === workout.id);
      // If the whole workout waits for its upload, it takes the comment along: an entry with only
      // the comment would replace it.
      const isWhole = waiting && waiting.coachAction !== 'note';
      const entry: OutboxEntry = isWhole
        ? withNote(waiting, note)
        : {
            ...(waiting ?? asLocal(workout)),
            coach_note: note,
            coachNoteSeen: waiting ? waiting.coachNoteSeen : workout.coach_note,
            coachAction: 'note',
            coachAccount: account,
            athleteName: profile.display_name,
          };
      queue(entry, entries => queueWorkout(entries, entry));
    },
    resolveCoachFailure(entry, retry) {
      const { account, outbox, scope } = desk.get();
      const isOwn = account && entry.coachAccount === account;
      if (!scope || !isOwn || !entry.syncFailure?.parked || !outbox.includes(entry)) return;
      const { syncFailure: _failure, ...again } = entry;
      desk.changeQueue(scope.profile, now => {
        const others = now.outbox.filter(other => other !== entry);
        return { ...now, outbox: retry ? [...others, again] : others };
      });
      if (retry) schedule();
      else void refreshHistory();
    },
  } satisfies Partial<WorkoutOperations>;

  return operations;
}
