import type { EnginePorts, EngineState, WorkoutDesk } from '@/engine/enginePorts';
import { mergeHistory } from '@/engine/sync/mergedHistory';
import { DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';
import { createStore, type Store } from '@/foundation/store/store';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { OutboxEntry, WorkoutStore } from '@/records/workoutTypes';
import { localSummary } from '@/training-data/workout/localWorkout';
import { runningWindow } from '@/training-data/workout/restWindow';
import { localResponse } from '@/training-data/workout/serverWorkout';
import { withTakenBack } from '@/training-data/workout/takenBack';

const EMPTY: EngineState = {
  diary: null,
  account: null,
  profile: null,
  scope: null,
  settings: DEFAULT_APP_SETTINGS,
  settingsReady: false,
  goal: null,
  exercises: [],
  serverRows: [],
  outbox: [],
  pendingDeletes: [],
  doubtfulDeletes: new Set(),
  favorites: {
    ids: new Set(),
    ready: false,
    isSaving: () => false,
    refresh: async () => undefined,
    setFavorite: async () => undefined,
  },
  ready: false,
  catalog: [],
  catalogById: new Map(),
  templates: null,
  oneRms: {},
  recordBars: {},
  recentExerciseIds: [],
  active: null,
  pendingUploads: 0,
  coachQueue: [],
  failedUploads: 0,
  uploadError: '',
  syncNotice: '',
  history: [],
  historyLoading: false,
  historyLoaded: false,
  lastFinished: null,
  syncState: 'idle',
  syncError: '',
  rest: null,
  restWindow: null,
  restTimerEnabled: false,
  canEdit: false,
};

/** The service's one state. What follows from other values is worked out only when they change. */
export function createWorkoutDesk(
  { storage, details }: Pick<EnginePorts, 'storage' | 'details'>,
  /** Something is about to be queued in a diary that is not on this desk. */
  onOtherDiary: (profileId: string) => void = () => undefined,
): WorkoutDesk {
  const store = createStore(EMPTY);
  let waitingRows = new WeakMap<OutboxEntry, WorkoutListItem>();

  function publish(patch: Partial<EngineState>) {
    const before = store.get();
    const next = { ...before, ...patch };
    const changed = (...names: (keyof EngineState)[]) =>
      names.some(name => next[name] !== before[name]);
    if (!changed(...(Object.keys(patch) as (keyof EngineState)[]))) return;

    if (changed('exercises')) {
      next.catalog = next.exercises.filter(exercise => !exercise.is_archived);
      next.catalogById = new Map(next.exercises.map(exercise => [exercise.id, exercise]));
    }
    if (changed('outbox', 'diary', 'account')) Object.assign(next, queueFacts(next));
    if (changed('catalogById', 'oneRms', 'recordBars')) waitingRows = new WeakMap();
    if (
      changed('serverRows', 'outbox', 'pendingDeletes', 'doubtfulDeletes', 'diary', 'account') ||
      changed('catalogById', 'oneRms', 'recordBars')
    ) {
      const rows = uploadsOf(next).map(entry => waitingRow(entry, next));
      const gone = next.pendingDeletes.filter(id => !next.doubtfulDeletes.has(id));
      next.history = mergeHistory(next.serverRows, rows, gone);
    }
    if (changed('settings')) next.restTimerEnabled = next.settings.restTimerEnabled;
    if (
      changed('rest', 'canEdit', 'restTimerEnabled') ||
      Boolean(next.active) !== Boolean(before.active)
    ) {
      const isShown = next.active && next.canEdit && next.restTimerEnabled;
      next.restWindow = next.rest && isShown ? runningWindow(next.rest) : null;
    }
    store.set(next);
  }

  /** A screen that opens the waiting workout must see the phone's copy, so it goes into the cache of details. */
  function waitingRow(entry: OutboxEntry, state: EngineState): WorkoutListItem {
    const known = waitingRows.get(entry);
    if (known) return known;
    const { catalogById, oneRms, recordBars } = state;
    void details.primeWorkout(localResponse(entry, catalogById, oneRms, recordBars));
    const row = localSummary(entry, catalogById);
    waitingRows.set(entry, row);
    return row;
  }

  const desk: WorkoutDesk = {
    get: store.get,
    subscribe: store.subscribe,
    publish,
    withOperations(operations) {
      store.set({ ...store.get(), ...operations });
      return store as unknown as Store<WorkoutStore>; // `publish` carries the operations along.
    },
    beforeAnswer: new Map(),
    rows: { asked: 0, held: 0 },
    setActive(workout) {
      const { diary, active } = store.get();
      if (workout === active) return;
      publish({ active: workout });
      if (diary) storage.saveActive(diary, workout);
    },
    updateActive(change) {
      const { active } = store.get();
      if (!active) return;
      desk.setActive({ ...withTakenBack(active, change(active)), revision: active.revision + 1 });
    },
    updateEntry(entryId, change) {
      desk.updateActive(workout => ({
        ...workout,
        exercises: workout.exercises.map(entry => (entry.id === entryId ? change(entry) : entry)),
      }));
    },
    changeQueue(profileId, change) {
      const { scope, outbox, pendingDeletes, account } = store.get();
      if (scope?.profile !== profileId) {
        onOtherDiary(profileId);
        void storage.changeQueue(profileId, account, change);
        return;
      }
      const before = { outbox, deletes: pendingDeletes };
      const next = change(before);
      publish({ outbox: next.outbox, pendingDeletes: next.deletes });
      storage.saveChange(profileId, scope.account, before, next);
    },
    changeRows(change) {
      const { diary, serverRows, historyLoaded } = store.get();
      const rows = change(serverRows);
      desk.rows.held = desk.rows.asked;
      publish({ serverRows: rows });
      if (diary && historyLoaded) storage.saveHistory(diary, rows);
    },
  };
  return desk;
}

/** The diary's waiting uploads: its own, and those that this account queued as its coach. */
function uploadsOf({ outbox, diary, account }: EngineState): OutboxEntry[] {
  return outbox.filter(
    entry => entry.profile_id === diary && (!entry.coachAccount || entry.coachAccount === account),
  );
}

function queueFacts(state: EngineState) {
  const uploads = uploadsOf(state);
  const failed = uploads.flatMap(({ syncFailure }) => (syncFailure?.parked ? [syncFailure] : []));
  return {
    pendingUploads: uploads.length,
    failedUploads: failed.length,
    uploadError: failed[0]?.message ?? '',
    coachQueue: state.outbox.filter(
      entry => entry.coachAccount && entry.coachAccount === state.account,
    ),
  };
}
