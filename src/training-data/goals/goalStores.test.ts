import { createStore } from '@/foundation/store/store';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { TrainingPreferences } from '@/records/workoutRecords';
import { goalDefault } from '@/training-data/goals/goalDefaults';
import { createPreferencesStore, preferencesOf } from '@/training-data/goals/preferencesStore';

const answer = (rest: Partial<TrainingPreferences>) =>
  ({ equipment: [], ...rest }) as TrainingPreferences;

/** A phone with stored texts and a server whose answers the test gives. */
function setUp(stored: Record<string, string> = {}) {
  const kept = new Map(Object.entries(stored));
  const clock = { now: 0 };
  const asked: { answer: (value: TrainingPreferences) => void; fail: () => void }[] = [];
  const start = () =>
    createPreferencesStore(
      () =>
        new Promise((resolve, reject) => {
          asked.push({ answer: resolve, fail: () => reject(new Error('offline')) });
        }),
      { disk: createMemoryDisk(kept), now: () => clock.now },
    );
  const store = start();
  const known = (id = 'me') => store.store.get()[id]?.known;
  return { ...store, known, start, kept, clock, asked };
}

const settled = () => new Promise(setImmediate);

test('one request serves all who ask, and none follows within a minute of its answer', async () => {
  const { refresh, load, known, clock, asked } = setUp();
  const all = [refresh('me'), refresh('me'), load('me').catch(() => null)];
  await settled();
  asked[0]?.fail();
  await Promise.all(all);
  const later = [load('me'), refresh('me')];
  await settled();
  asked[1]?.answer(answer({ days_per_week: 4 }));
  await Promise.all(later);
  expect(known()?.days_per_week).toBe(4);
  clock.now = 59_999;
  await refresh('me');
  expect(asked).toHaveLength(2);
});

test('an answer that comes before the phone has read its record counts too', async () => {
  let read = () => {};
  const reading = new Promise<null>(resolve => (read = () => resolve(null)));
  let asked = 0;
  const { refresh, load, store } = createPreferencesStore(
    async () => answer({ days_per_week: (asked += 1) }),
    { disk: { ...createMemoryDisk(), get: () => reading } },
  );
  const refreshed = refresh('me');
  await load('me');
  read();
  await refreshed;
  expect([asked, store.get().me?.known?.days_per_week]).toEqual([1, 1]);
});

test.each(['refresh', 'load'] as const)(
  'what was saved is not undone by an answer that was on its way to %s',
  async ask => {
    const store = setUp();
    const early = store[ask]('me');
    await settled();
    store.remember('me', answer({ days_per_week: 5 }));
    const fresh = store.load('me');
    store.asked[0]?.answer(answer({ days_per_week: 3 }));
    await early;
    await settled();
    expect(store.known()?.days_per_week).toBe(5);
    expect(store.asked).toHaveLength(2);
    store.asked[1]?.answer(answer({ days_per_week: 5 }));
    expect(await fresh).toMatchObject({ days_per_week: 5 });

    const restarted = store.start();
    void restarted.refresh('me');
    await settled();
    expect(preferencesOf('me', restarted.store.get())).toMatchObject({ days_per_week: 5 });
  },
);

test('answers that still wait are shown only to whoever has given them', async () => {
  const signedIn = createStore<{ account: string | null }>({ account: 'anna' });
  const disk = createMemoryDisk();
  let isOnline = true;
  const start = () => {
    const fetch = async () => {
      if (!isOnline) throw new Error('offline');
      return answer({ goals: ['sport'], days_per_week: 3 });
    };
    const phone = createPreferencesStore(fetch, { disk, signedIn });
    return { ...phone, goal: () => phone.store.get().me?.known?.days_per_week };
  };
  const first = start();
  await first.refresh('me');
  isOnline = false;
  await first.expect('me', held => ({ ...held, days_per_week: 5 }));
  expect(first.goal()).toBe(5);
  await settled();

  // The app ends, and somebody else goes on without a signal.
  const second = start();
  await second.refresh('me');
  expect(second.goal()).toBe(3);

  signedIn.set({ account: 'viktor' });
  expect(first.goal()).toBe(3);
});

test('the goals that earlier versions stored are known until the server answers', async () => {
  const changes = [{ week_start: '2026-03-02', days_per_week: 4 }];
  const { refresh, known, store, asked } = setUp({
    'vandelorix.week-goal.v1.me': JSON.stringify({ goal: 3, changes }),
    'vandelorix.profile-goals.v1.me': '{"goals":["muscle"],"experience":"novice"}',
    'vandelorix.week-goal.v1.old': '4',
    'vandelorix.profile-goals.v1.old': '["strength"]',
    'vandelorix.profile-goals.v1.broken': '{',
  });
  for (const id of ['me', 'old', 'broken']) void refresh(id);
  await settled();
  expect([known('me'), known('old'), known('broken')]).toEqual([
    { days_per_week: 3, week_goal_history: changes, goals: ['muscle'], experience: 'novice' },
    { days_per_week: 4, week_goal_history: [], goals: ['strength'] },
    undefined,
  ]);
  // Records of earlier versions lack the equipment, so they are no whole preferences.
  expect(preferencesOf('me', store.get())).toBeNull();
  asked[0]?.answer(answer({ goals: ['sport'] }));
  await settled();
  expect(preferencesOf('me', store.get())).toEqual(answer({ goals: ['sport'] }));
});

test('beginners start strength work with less', () => {
  expect([
    goalDefault('strength', 'new'),
    goalDefault('strength', 'pro'),
    goalDefault(null, 'new'),
  ]).toEqual([
    { level: 'medium', reps: 8 },
    { level: 'heavy', reps: 5 },
    { level: 'medium', reps: 10 },
  ]);
});
