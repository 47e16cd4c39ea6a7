import type { EngineState, EngineValues, FollowingValues } from '@/engine/enginePorts';
import { mergeHistory } from '@/engine/sync/mergedHistory';
import { lastAnswer } from '@/foundation/store/lastAnswer';
import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type { OutboxEntry } from '@/records/workoutTypes';
import { localSummary } from '@/training-data/workout/localWorkout';
import { runningWindow } from '@/training-data/workout/restWindow';
import { localResponse } from '@/training-data/workout/serverWorkout';

type Exercises = EngineValues['exercises'];

/** Completes the state. A value stays the same object until what it is made of has changed. */
export function createFollowingValues(
  /** A screen that opens a waiting workout must see the phone's copy. */
  showWaiting: (detail: WorkoutDetail) => void,
): (values: EngineValues) => EngineState {
  const catalogOf = lastAnswer((exercises: Exercises) =>
    exercises?.filter(exercise => !exercise.is_archived),
  );
  const byIdOf = lastAnswer(
    (exercises: Exercises) => new Map(exercises?.map(exercise => [exercise.id, exercise])),
  );
  const coachQueueOf = lastAnswer((outbox: OutboxEntry[], account: string | null) =>
    outbox.filter(({ coachAccount }) => coachAccount && coachAccount === account),
  );
  /** The diary's waiting uploads: its own, and those that this account queued as its coach. */
  const uploadsOf = lastAnswer(
    (outbox: OutboxEntry[], diary: string | null, account: string | null) =>
      outbox.filter(
        ({ profile_id, coachAccount }) =>
          profile_id === diary && (!coachAccount || coachAccount === account),
      ),
  );
  const rowMakerOf = lastAnswer(
    (
      catalogById: EngineState['catalogById'],
      oneRms: EngineState['oneRms'],
      recordBars: EngineState['recordBars'],
    ) => {
      const rows = new WeakMap<OutboxEntry, WorkoutListItem>();
      return (entry: OutboxEntry): WorkoutListItem => {
        const known = rows.get(entry);
        if (known) return known;
        showWaiting(localResponse(entry, catalogById, oneRms, recordBars));
        const row = localSummary(entry, catalogById);
        rows.set(entry, row);
        return row;
      };
    },
  );
  const mergedOf = lastAnswer(
    (
      serverRows: WorkoutListItem[],
      uploads: OutboxEntry[],
      rowOf: (entry: OutboxEntry) => WorkoutListItem,
      deletes: string[],
      doubtful: ReadonlySet<string>,
    ) =>
      mergeHistory(
        serverRows,
        uploads.map(rowOf),
        deletes.filter(id => !doubtful.has(id)),
      ),
  );
  const windowOf = lastAnswer(runningWindow);

  return values => {
    const { exercises, outbox, diary, account, rest, settings } = values;
    const catalogById = byIdOf(exercises);
    const uploads = uploadsOf(outbox, diary, account);
    const failures = uploads.filter(({ syncFailure }) => syncFailure?.parked);
    const rows = mergedOf(
      values.serverRows,
      uploads,
      rowMakerOf(catalogById, values.oneRms, values.recordBars),
      values.pendingDeletes,
      values.doubtfulDeletes,
    );
    const isRestShown = values.active && values.canEdit && settings.restTimerEnabled;
    const following: FollowingValues = {
      ready: values.scope !== null,
      catalog: catalogOf(exercises),
      catalogById,
      coachQueue: coachQueueOf(outbox, account),
      pendingUploads: uploads.length,
      failedUploads: failures.length,
      // The user's own first: the list of athletes tells of what was queued as a coach.
      uploadError:
        (failures.find(entry => !entry.coachAccount) ?? failures[0])?.syncFailure?.message ?? '',
      rows,
      history: values.historyLoaded ? rows : undefined,
      restTimerEnabled: settings.restTimerEnabled,
      restWindow: rest && isRestShown ? windowOf(rest) : null,
    };
    return { ...values, ...following };
  };
}
