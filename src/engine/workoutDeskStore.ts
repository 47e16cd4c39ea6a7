import type { EnginePorts, EngineValues, WorkoutDesk } from '@/engine/enginePorts';
import { createFollowingValues } from '@/engine/followingValues';
import { DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';
import { createStore } from '@/foundation/store/store';
import { withTakenBack } from '@/training-data/workout/takenBack';

/** For lists that are not known yet. */
export const ALL_LOADING = {
  catalog: 'loading',
  templates: 'loading',
  history: 'loading',
} as const;

const EMPTY: EngineValues = {
  diary: null,
  account: null,
  profile: null,
  scope: null,
  settings: DEFAULT_APP_SETTINGS,
  settingsReady: false,
  goal: null,
  exercises: undefined,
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
  templates: null,
  oneRms: {},
  recordBars: {},
  recentExerciseIds: [],
  active: null,
  syncNotice: '',
  absences: ALL_LOADING,
  historyLoaded: false,
  lastFinished: null,
  syncState: 'idle',
  syncError: '',
  rest: null,
  canEdit: false,
};

/** The service's one state, and the writers through which it changes. */
export function createWorkoutDesk(
  { storage, details }: Pick<EnginePorts, 'storage' | 'details'>,
  /** Called when something is about to be queued in a diary that is not on this desk. */
  onOtherDiary: (profileId: string) => void = () => undefined,
): WorkoutDesk {
  const complete = createFollowingValues(detail => void details.primeWorkout(detail));
  const store = createStore(complete(EMPTY));

  function publish(patch: Partial<EngineValues>) {
    const before = store.get();
    const next = { ...before, ...patch };
    const names = Object.keys(patch) as (keyof EngineValues)[];
    if (names.some(name => next[name] !== before[name])) store.set(complete(next));
  }

  const desk: WorkoutDesk = {
    get: store.get,
    subscribe: store.subscribe,
    publish,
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
