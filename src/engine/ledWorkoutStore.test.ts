import { createLedWorkoutStore } from '@/engine/ledWorkoutStore';
import { createStore } from '@/foundation/store/store';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { AuthSession } from '@/records/accountRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import type { SessionState } from '@/session/sessionTypes';

const KEY = 'vandelorix.coach.led_workout.v1';
const led = { profileId: 'anna', name: 'Анна', workoutId: 'w' };
const settled = () => new Promise(setImmediate);

const account = (id: string, ...diaries: string[]) =>
  ({
    user: { id },
    profiles: diaries.map(diary => ({
      id: diary,
      display_name: 'Анна',
      relationship: diary === 'own' ? 'self' : 'coach',
    })),
  }) as AuthSession;

type Facts = Pick<SessionState, 'token' | 'session' | 'loading' | 'offline'>;

/** The workouts that run on the phone, by diary. */
const storageOf = (...running: string[]) => ({
  waitingDiaries: async () => new Set(running),
  loadActive: async (diary: string) =>
    running.includes(diary)
      ? ({ id: `of ${diary}`, exercises: [] } as unknown as LocalWorkout)
      : null,
});

async function phone(answer: AuthSession | null = null, ...running: string[]) {
  const kept = new Map([[KEY, JSON.stringify(led)]]);
  const session = createStore<Facts>({ token: null, session: null, loading: true, offline: false });
  let readAgain: () => unknown = () => {};
  const tools = {
    disk: {
      ...createMemoryDisk(kept),
      onChangedElsewhere: (read: () => unknown) => void (readAgain = read),
    },
    session,
    askSession: async () => answer ?? Promise.reject(new Error('offline')),
    storage: storageOf(...running),
  };
  const it = createLedWorkoutStore(tools);
  const change = async (patch: Partial<Facts>) => {
    session.set(now => ({ ...now, ...patch }));
    await settled();
  };
  await settled();
  await change({ token: 't', session: account('coach', 'own', 'anna') });
  return { it, kept, change, readAgain };
}

test('the led workout outlives a restart, but not a newer one', async () => {
  const { it, kept } = await phone();
  expect(it.getLed()).toEqual(led);
  it.setLed({ ...led, done: 1, total: 2 });
  expect(JSON.parse(kept.get(KEY) ?? '')).toMatchObject({ done: 1 });
  it.askAboutLed(true);
  it.setLed(null);
  expect(kept.size).toBe(0);
  // The question is closed too, because otherwise it would open by itself with the next led
  // workout.
  expect(it.store.get().asked).toBe(false);
});

test.each<[string, AuthSession | null, Partial<Facts>, boolean]>([
  ['a sign-out ends it', null, { token: null, session: null }, false],
  ['another account ends it', null, { session: account('other', 'own', 'anna') }, false],
  ['the phone’s copy without its diary does not', null, { session: account('coach', 'own') }, true],
  [
    'the server’s list without its diary does',
    account('coach', 'own'),
    { session: account('coach', 'own') },
    false,
  ],
])('%s', async (_, answer, patch, stays) => {
  const { it, kept, change } = await phone(answer);
  await change({ loading: false });
  await change(patch);
  expect([it.getLed() !== null, kept.has(KEY)]).toEqual([stays, stays]);
});

test('a coach who signs in again, or gets the diary back, finds the workout that he left running', async () => {
  const { it, change } = await phone(account('coach', 'own'), 'own', 'anna');
  await change({ loading: false });
  await change({ token: null, session: null });
  expect(it.getLed()).toBeNull();
  await change({ token: 't', session: account('coach', 'own', 'anna') });
  expect(it.getLed()).toMatchObject({ profileId: 'anna', workoutId: 'of anna' });
  await change({ session: account('coach', 'own') });
  expect(it.getLed()).toBeNull();
  await change({ session: account('coach', 'own', 'anna') });
  expect(it.getLed()).not.toBeNull();
  // A workout in the account's own diary is never a led one.
  await change({ token: null, session: null });
  await change({ token: 't', session: account('other', 'own') });
  expect(it.getLed()).toBeNull();
});

test('when the led workout has ended, one that was left running with another athlete is found', async () => {
  const { it, change } = await phone(null, 'boris');
  await change({ session: account('coach', 'own', 'anna', 'boris') });
  expect(it.getLed()).toEqual(led);
  it.setLed(null);
  await change({ offline: true });
  expect(it.getLed()).toMatchObject({ profileId: 'boris', workoutId: 'of boris' });
});

test('a workout that was led in another browser tab blocks nothing once it has ended there', async () => {
  const { it, kept, readAgain } = await phone();
  const before = it.getLed();
  await readAgain();
  expect(it.getLed()).toBe(before);
  kept.clear();
  await readAgain();
  expect(it.getLed()).toBeNull();
});

test('a sign-out before the stored record is read ends it too', async () => {
  const kept = new Map([[KEY, JSON.stringify(led)]]);
  const session = createStore<Facts>({ token: null, session: null, loading: true, offline: false });
  const askSession = () => Promise.reject(new Error('offline'));
  const it = createLedWorkoutStore({
    disk: createMemoryDisk(kept),
    session,
    askSession,
    storage: storageOf(),
  });
  session.set(now => ({ ...now, loading: false }));
  await settled();
  expect([it.getLed(), kept.size]).toEqual([null, 0]);
});
