import type { EngineState } from '@/engine/enginePorts';
import { createWorkoutStorage } from '@/engine/sync/workoutStorageStore';
import { createWorkoutService } from '@/engine/workoutService';
import { DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';
import type { Disk } from '@/platform/disk';
import type { Profile } from '@/records/accountRecords';
import type { OneRmHistory } from '@/records/operationTypes';
import { createOneRmHistoryStore } from '@/training-data/oneRmHistoryStore';
import { createWorkoutDetailsStore } from '@/training-data/workoutDetailsStore';

/** A second of the app's patience is a millisecond here. */
const HASTE = 1000;

interface Wiring {
  /** The id of who is signed in. */
  account: string;
  diary: Profile;
  now: () => number;
  disk: Disk;
  /** Asks the real server; rejects with an `ApiError` when that refuses. */
  ask: <T>(method: string, path: string, body?: object) => Promise<T>;
}

/** The app's own workouts on a phone without a screen, against a real server. */
export function createPhone({ account, diary, now, disk, ask }: Wiring) {
  let isOnline = true;
  let isOver = false;
  let underWay = 0;

  async function request<T>(method: string, path: string, body?: object): Promise<T> {
    if (!isOnline || isOver) throw new Error('Network request failed');
    underWay += 1;
    try {
      return await ask<T>(method, path, body);
    } finally {
      underWay -= 1;
    }
  }
  const notAsked = () => Promise.reject(new Error('No such request here'));
  const getWorkout = (id: string) =>
    request<Awaited<ReturnType<typeof details.loadWorkout>>>('GET', `/workouts/${id}`);
  const details: ReturnType<typeof createWorkoutDetailsStore> = createWorkoutDetailsStore(
    disk,
    getWorkout,
  );
  const of = `profile_id=${diary.id}`;
  const service = createWorkoutService({
    storage: createWorkoutStorage(disk),
    details,
    server: {
      listExercises: () => request('GET', `/exercises?${of}`),
      listTemplates: async () => ({ items: [] }),
      listWorkouts: () => request('GET', `/workouts?${of}`),
      listOneRms: () => request('GET', `/profiles/${diary.id}/one-rms`),
      getWorkout,
      putWorkout: (id, payload) => request('PUT', `/workouts/${id}`, payload),
      deleteWorkout: (id, base, phone) =>
        request(
          'DELETE',
          `/workouts/${id}?phone_id=${phone}${base == null ? '' : `&base_version=${base}`}`,
        ),
      createExercise: notAsked,
      archiveExercise: notAsked,
      putCoachNote: notAsked,
      resumeWorkout: notAsked,
      takeLead: notAsked,
    },
    clock: {
      now,
      after(ms, run) {
        const timer = setTimeout(() => isOver || run(), ms / HASTE);
        return () => clearTimeout(timer);
      },
    },
    led: { getLed: () => null, askAboutLed: () => undefined },
    onTick: () => undefined,
    onRestDue: () => undefined,
    isTyping: () => false,
    onForeground: () => () => undefined,
    deletePulse: async () => undefined,
    onCoachPlan: () => undefined,
    onLost: () => undefined,
  });
  const store = () => service.store.get();
  const histories = createOneRmHistoryStore(
    disk,
    (_, id) => request<OneRmHistory>('GET', `/profiles/${diary.id}/one-rms/${id}`),
    () => store().refreshHistory(),
  );
  const follow = () =>
    service.follow({
      token: 'token',
      account,
      profile: diary,
      canEdit: true,
      offline: !isOnline,
      diaries: [diary],
    });
  const stop = service.start();
  const settings = { ...DEFAULT_APP_SETTINGS, restTimerEnabled: false };
  service.configure({ settings, ready: true, update: () => undefined, goal: null });
  follow();

  const isQuiet = () => {
    const { ready, history, active, pendingUploads, pendingDeletes } = store();
    if (underWay > 0 || !ready) return false;
    const isSent = !active || active.syncedRevision >= active.revision;
    const isEmpty = pendingUploads === 0 && pendingDeletes.length === 0;
    return !isOnline || (history !== undefined && isSent && isEmpty);
  };

  return {
    store,
    setOnline(online: boolean) {
      isOnline = online;
      follow();
    },
    /** The ids of the workouts that wait for their upload, in their order. */
    waiting: () => (service.store.get() as unknown as EngineState).outbox.map(({ id }) => id),
    /** Waits until everything is sent that can be sent. */
    async settled() {
      for (let quiet = 0, turns = 0; quiet < 3; turns += 1) {
        if (turns > 2000) throw new Error(`The phone has no rest: ${store().uploadError}`);
        await new Promise(resolve => setTimeout(resolve, 1));
        quiet = isQuiet() ? quiet + 1 : 0;
      }
    },
    /** The history of an exercise's maxima as its page shows it. */
    async historyOf(exerciseId: string) {
      const version = store().oneRmVersions[exerciseId] ?? '';
      await histories.loadOneRmHistory(diary.id, exerciseId, version);
      return histories.cachedOneRmHistory(diary.id, exerciseId, version);
    },
    end() {
      isOver = true;
      stop();
    },
  };
}

export type Phone = ReturnType<typeof createPhone>;
