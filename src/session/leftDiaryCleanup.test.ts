import { createStore } from '@/foundation/store/store';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { AuthSession } from '@/records/accountRecords';
import { createLeftDiaryCleanup } from '@/session/leftDiaryCleanupService';
import type { SessionState } from '@/session/sessionTypes';

const account = (id: string, ...diaries: string[]) =>
  ({ user: { id }, profiles: diaries.map(diary => ({ id: diary })) }) as AuthSession;

const COPIES = {
  'vandelorix.workout.history.v1.anna': '[]',
  'vandelorix.workout.detail.v1.anna.w1': '{}',
  'vandelorix.profile-data.v1.anna': '{"measurements":[{"id":"m1"}]}',
  'vandelorix.segments.v1.m1': '[]',
  'vandelorix.exercise-steps.v1.anna': '{"steps":{},"pending":{}}',
};
const UNSENT = {
  'vandelorix.workout.outbox.v1.anna': '[{}]',
  'vandelorix.body-sizes.v1.anna': '{"days":[],"ops":[{}]}',
  'vandelorix.own-sets.v1.anna.coach': '[{"pending":true}]',
  'vandelorix.exercise-notes.v1.anna': '{"pending":{"press":"локти"}}',
};
const OTHERS = { 'vandelorix.workout.history.v1.own': '[]', 'vandelorix.segments.v1.m2': '[]' };

async function phone() {
  const kept = new Map(Object.entries({ ...COPIES, ...UNSENT, ...OTHERS }));
  const session = createStore<Pick<SessionState, 'session'>>({ session: null });
  const diaries = createLeftDiaryCleanup(createMemoryDisk(kept), session);
  diaries.start();
  const open = async (now: AuthSession | null) => {
    session.set({ session: now });
    await diaries.settled();
  };
  await open(account('coach', 'own', 'anna'));
  return { kept, open };
}

const LEFT = 'vandelorix.left-diaries.v1';

test('of a diary that is listed no more only unsent changes stay, until they are settled', async () => {
  const { kept, open } = await phone();
  await open(account('coach', 'own'));
  kept.delete(LEFT);
  expect([...kept.keys()]).toEqual(Object.keys({ ...UNSENT, ...OTHERS }));
});

test('what was settled since goes with the next look', async () => {
  const { kept, open } = await phone();
  await open(account('coach', 'own'));
  kept.set('vandelorix.body-sizes.v1.anna', '{"days":[],"ops":[]}');
  await open(account('coach', 'own'));
  expect(kept.has('vandelorix.body-sizes.v1.anna')).toBe(false);
});

test('another account on the same phone takes nothing away', async () => {
  const { kept, open } = await phone();
  await open(null);
  await open(account('other', 'theirs'));
  expect([...kept.keys()]).toEqual(Object.keys({ ...COPIES, ...UNSENT, ...OTHERS }));
});
