import { signInNumber } from '@/api/authTokenStorage';
import { putPulseWorkoutsWorkoutIdPulsePut } from '@/api/operations';
import { asPulse, mergeTrace, type PulseLog, type PulseTrace } from '@/engine/watch/pulseTrace';
import { asApiError, refusedStatus } from '@/foundation/store/failures';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import { createTaskQueue } from '@/foundation/store/taskQueue';
import { disk as phoneDisk, type Disk } from '@/platform/disk';
import type { PulseUpload } from '@/records/operationTypes';

const PREFIX = 'vandelorix.pulse.v1.';
const PENDING = 'pending.';

const keyOf = (profileId: string, workoutId: string) => `${PREFIX}${profileId}.${workoutId}`;

/** The heart rate that the watch has recorded, by workout, until the server has all of it and after. */
export function createPulseTraceStore(
  disk: Disk,
  upload: (workoutId: string, pulse: PulseUpload) => Promise<unknown>,
) {
  const listeners = new Map<string, Set<() => void>>();
  const uploading = new Set<string>();
  /** One write after another, so that a deleted trace never comes back and no batch is lost. */
  const inTurn = createTaskQueue();

  async function read(key: string): Promise<PulseLog> {
    const text = await disk.get(key);
    const stored = parseStored(text);
    return Array.isArray(membersOf(stored).rows) ? (stored as PulseLog) : { rows: [], kcal: 0 };
  }

  async function pendingOf(profileId: string): Promise<string[]> {
    const start = PENDING + keyOf(profileId, '');
    return (await disk.keys()).flatMap(key =>
      key.startsWith(start) ? key.slice(start.length) : [],
    );
  }

  const store = {
    /** Returns how many rows of the trace are stored through this batch. */
    saveBatch: (trace: PulseTrace): Promise<number> => {
      const key = keyOf(trace.profile, trace.id);
      return inTurn(async () => {
        const log = mergeTrace(await read(key), trace);
        // The mark comes first: without it, the trace would never be sent after a crash.
        if (log.uploaded !== log.rows.length) await disk.set(PENDING + key, '1');
        await disk.set(key, JSON.stringify(log));
        for (const listener of Array.from(listeners.get(key) ?? [])) listener();
        return trace.offset + trace.rows.length;
      });
    },

    localPulse: async (profileId: string, workoutId: string): Promise<PulseUpload> =>
      asPulse(await read(keyOf(profileId, workoutId))),

    /** Calls the listener after every stored batch; returns the function that ends it. */
    watchPulse: (profileId: string, workoutId: string, listener: () => void) => {
      const key = keyOf(profileId, workoutId);
      const own = listeners.get(key) ?? new Set();
      listeners.set(key, own);
      own.add(listener);
      return () => {
        own.delete(listener);
      };
    },

    /** Sends the whole trace when the server lacks a part of it. */
    uploadPulse: async (profileId: string, workoutId: string): Promise<void> => {
      const key = keyOf(profileId, workoutId);
      if (uploading.has(key)) return;
      uploading.add(key);
      try {
        const log = await read(key);
        const sent = log.rows.length;
        const pulse = asPulse(log);
        if (log.uploaded === sent || pulse.samples.length === 0) return;
        await upload(workoutId, pulse);
        await inTurn(async () => {
          const now = await read(key);
          if (now.rows.length !== sent) return;
          await disk.set(key, JSON.stringify({ ...now, uploaded: sent }));
          await disk.remove(PENDING + key);
        });
      } finally {
        uploading.delete(key);
      }
    },

    /** Sends what is pending of these workouts. */
    retryPulse: async (profileId: string, workoutIds: ReadonlySet<string>): Promise<void> => {
      for (const workoutId of await pendingOf(profileId)) {
        if (!workoutIds.has(workoutId)) continue;
        await store.uploadPulse(profileId, workoutId).catch(() => undefined); // The next round tries again.
      }
    },

    /**
     * Sends what is pending of a diary that needn't be open; `unsent` gives the workouts that the server has yet to get.
     * False: something is left for another try.
     */
    sendWaiting: async (
      profileId: string,
      unsent: () => Promise<ReadonlySet<string>>,
    ): Promise<boolean> => {
      const pending = await pendingOf(profileId);
      if (pending.length === 0) return true;
      const early = await unsent();
      const sender = signInNumber();
      let isDone = true;
      for (const workoutId of pending) {
        if (signInNumber() !== sender) break;
        try {
          if (early.has(workoutId)) isDone = false;
          else await store.uploadPulse(profileId, workoutId);
        } catch (failure) {
          if (!refusedStatus(asApiError(failure)?.status ?? 0)) isDone = false;
        }
      }
      return isDone;
    },

    deletePulse: (profileId: string, workoutId: string): Promise<void> => {
      const key = keyOf(profileId, workoutId);
      return inTurn(() => disk.removeMany([key, PENDING + key]));
    },
  };
  return store;
}

export type PulseTraceStore = ReturnType<typeof createPulseTraceStore>;

export const pulseTraceStore = createPulseTraceStore(phoneDisk, putPulseWorkoutsWorkoutIdPulsePut);
export const { saveBatch, localPulse, watchPulse, uploadPulse, retryPulse, deletePulse } =
  pulseTraceStore;
