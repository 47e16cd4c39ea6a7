import { apiClient } from '@/api/client';
import { doneSetCount, type LedWorkout, nextLed, totalSetCount } from '@/engine/coachLead';
import { type WorkoutStorage, workoutStorage } from '@/engine/sync/workoutStorageStore';
import { createStore } from '@/foundation/store/store';
import type { Store } from '@/foundation/store/store';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import { withEqualParts } from '@/foundation/store/withEqualParts';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { AuthSession } from '@/records/accountRecords';
import { isOwnProfile } from '@/session/diaries';
import { session as appSession } from '@/session/sessionService';
import type { SessionState } from '@/session/sessionTypes';

const KEY = 'vandelorix.coach.led_workout.v1';

interface LedState {
  led: LedWorkout | null;
  /** The question about the led workout is open. */
  asked: boolean;
  /** Id of a workout that was led here and that somebody else has finished, until the coach has read of it. */
  ended: string | null;
}

interface LedTools {
  disk: Disk;
  session: Pick<
    Store<Pick<SessionState, 'token' | 'session' | 'loading' | 'offline'>>,
    'get' | 'subscribe'
  >;
  askSession: (token: string) => Promise<AuthSession>;
  storage: Pick<WorkoutStorage, 'waitingDiaries' | 'loadActive'>;
}

/** The athlete's workout that runs on this phone: while there is one, no other diary's can start. */
export function createLedWorkoutStore({ disk, session, askSession, storage }: LedTools) {
  const store = createStore<LedState>({ led: null, asked: false, ended: null });
  let isSet = false;
  let account: string | null = null;
  /** The diaries that were searched for a running workout of an athlete. */
  let searched = '';
  let asking = false;

  function put(led: LedWorkout | null) {
    isSet = true;
    const written = led ? disk.set(KEY, JSON.stringify(led)) : disk.remove(KEY);
    // If this fails, the led workout is remembered until the app ends.
    void written.catch(() => undefined);
    // Kept, the question would open by itself with the next led workout.
    if (led !== store.get().led) {
      store.set(now => ({ ...now, led, asked: now.asked && led !== null }));
    }
  }

  /** Forgets a led workout whose diary nobody here can open: it would block every start. */
  function follow() {
    const { token, loading, session: signedIn } = session.get();
    if (!token && !loading) {
      put(null);
      searched = '';
    }
    if (!signedIn) return;
    const { id } = signedIn.user;
    if (account !== null && account !== id) put(null);
    account = id;
    const { led } = store.get();
    if (!led) void findLeft(signedIn);
    else if (token && !lists(signedIn, led)) void dropUnlisted(led, token);
  }

  /** After a coach has signed in or got a diary back, his athlete's workout may still run here. */
  async function findLeft({ user, profiles }: AuthSession) {
    const athletes = profiles.filter(profile => !isOwnProfile(profile, user.id));
    const place = [user.id, ...athletes.map(({ id }) => id)].join();
    if (place === searched) return;
    searched = place;
    const waiting = await storage.waitingDiaries().catch(() => new Set<string>());
    for (const { id, display_name: name } of athletes) {
      const workout = waiting.has(id) ? await storage.loadActive(id) : null;
      if (searched !== place || store.get().led) return;
      if (!workout) continue;
      const counts = { done: doneSetCount(workout), total: totalSetCount(workout) };
      const facts = { foreign: true, profileId: id, name, activeId: workout.id, loaded: true };
      return put(nextLed(null, { ...facts, ...counts }));
    }
  }

  /** The session at hand may be the phone's copy, so only the server's own answer counts. */
  async function dropUnlisted(led: LedWorkout, token: string) {
    if (asking) return;
    asking = true;
    const answer = await askSession(token).catch(() => null); // The next change of the session asks again.
    asking = false;
    if (!answer || lists(answer, led) || store.get().led !== led) return;
    put(null);
    searched = ''; // Searched again later, because the coach may get the diary back.
  }

  async function readLed(): Promise<LedWorkout | null> {
    const stored = membersOf(parseStored(await disk.get(KEY)));
    return typeof stored.profileId === 'string' ? (stored as unknown as LedWorkout) : null;
  }

  async function read() {
    const led = await readLed().catch(() => null);
    if (isSet || !led) return;
    store.set(state => ({ ...state, led }));
    follow();
  }

  session.subscribe(follow);
  void read();
  disk.onChangedElsewhere(async () => {
    const led = withEqualParts(store.get().led, await readLed());
    store.set(now => ({ ...now, led, asked: now.asked && led !== null }));
  });

  return {
    store,
    getLed: () => store.get().led,
    setLed: (led: LedWorkout | null) => {
      if (led !== store.get().led) put(led);
    },
    askAboutLed: (asked: boolean) => store.set(state => ({ ...state, asked })),
    /** Keeps the id for the athlete's page, which tells of the end; null once it has. */
    tellEnded: (ended: string | null) => store.set(state => ({ ...state, ended })),
  };
}

/** Archived diaries count: their workouts can still be finished. */
function lists({ profiles }: AuthSession, led: LedWorkout): boolean {
  return profiles.some(({ id }) => id === led.profileId);
}

export const ledWorkoutStore = createLedWorkoutStore({
  disk: phoneDisk,
  session: appSession.store,
  askSession: apiClient.session,
  storage: workoutStorage,
});
export const { getLed, setLed, askAboutLed, tellEnded: setEndedLed } = ledWorkoutStore;
