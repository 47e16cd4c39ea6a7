import { apiClient } from '@/api/client';
import type { LedWorkout } from '@/engine/coachLead';
import { createStore } from '@/foundation/store/store';
import type { Store } from '@/foundation/store/store';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { AuthSession } from '@/records/accountRecords';
import { session as appSession } from '@/session/sessionService';
import type { SessionState } from '@/session/sessionTypes';

const KEY = 'vandelorix.coach.led_workout.v1';

interface LedState {
  led: LedWorkout | null;
  /** The question about the led workout is open. */
  asked: boolean;
}

interface LedTools {
  disk: Disk;
  session: Pick<
    Store<Pick<SessionState, 'token' | 'session' | 'loading' | 'offline'>>,
    'get' | 'subscribe'
  >;
  askSession: (token: string) => Promise<AuthSession>;
}

/** The athlete's workout that runs on this phone: while there is one, no other diary's can start. */
export function createLedWorkout({ disk, session, askSession }: LedTools) {
  const store = createStore<LedState>({ led: null, asked: false });
  let isSet = false;
  let account: string | null = null;
  let asking = false;

  function put(led: LedWorkout | null) {
    isSet = true;
    const written = led ? disk.set(KEY, JSON.stringify(led)) : disk.remove(KEY);
    void written.catch(() => undefined); // It then lasts until the app ends.
    // Kept, the question would open by itself with the next led workout.
    if (led !== store.get().led) {
      store.set(({ asked }) => ({ led, asked: asked && led !== null }));
    }
  }

  /** A record whose diary nobody here can open would block every start for good. */
  function follow() {
    const { token, loading, session: signedIn } = session.get();
    if (!token && !loading) put(null);
    if (!signedIn) return;
    const { id } = signedIn.user;
    if (account !== null && account !== id) put(null);
    account = id;
    const { led } = store.get();
    if (led && token && !lists(signedIn, led)) void dropUnlisted(led, token);
  }

  /** The session at hand may be the phone's copy, so only the server's own answer counts. */
  async function dropUnlisted(led: LedWorkout, token: string) {
    if (asking) return;
    asking = true;
    const answer = await askSession(token).catch(() => null); // The next change of the session asks again.
    asking = false;
    if (answer && !lists(answer, led) && store.get().led === led) put(null);
  }

  async function read() {
    const text = await disk.get(KEY).catch(() => null);
    const stored = membersOf(parseStored(text));
    if (isSet || typeof stored.profileId !== 'string') return;
    store.set(state => ({ ...state, led: stored as unknown as LedWorkout }));
    follow();
  }

  session.subscribe((now, before) => {
    const names = ['token', 'session', 'loading', 'offline'] as const;
    if (names.some(name => now[name] !== before[name])) follow();
  });
  void read();

  return {
    store,
    getLed: () => store.get().led,
    setLed: (led: LedWorkout | null) => {
      if (led !== store.get().led) put(led);
    },
    askAboutLed: (asked: boolean) => store.set(state => ({ ...state, asked })),
  };
}

/** Archived diaries count: their workouts can still be finished. */
function lists({ profiles }: AuthSession, led: LedWorkout): boolean {
  return profiles.some(({ id }) => id === led.profileId);
}

export const ledWorkout = createLedWorkout({
  disk: phoneDisk,
  session: appSession.store,
  askSession: apiClient.session,
});
export const { getLed, setLed, askAboutLed } = ledWorkout;
