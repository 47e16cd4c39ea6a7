import { ApiError, NetworkError } from '@/api/errors';
import { asPulse, mergeTrace, type PulseRow, type PulseTrace } from '@/engine/watch/pulseTrace';
import { createPulseTraceStore } from '@/engine/watch/pulseTraceStore';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { PulseUpload } from '@/records/operationTypes';

const samples = (from: number, count: number, bpm = 120): PulseRow[] =>
  Array.from({ length: count }, (_, index) => [from + index, bpm]);
const batch = (offset: number, rows: unknown[], more: Partial<PulseTrace> = {}): PulseTrace => ({
  profile: 'me',
  id: 'w',
  offset,
  rows: rows as PulseRow[],
  ...more,
});
const log = { rows: samples(1, 500), kcal: 40 };

test.each<[string, PulseTrace, string]>([
  ['no rows', batch(0, []), 'Pulse gap'],
  ['too many rows', batch(0, samples(1, 501)), 'Pulse gap'],
  ['a gap', batch(501, samples(600, 1)), 'Pulse gap'],
  ['a broken place', batch(0.5, samples(600, 1)), 'Pulse gap'],
  ['another heart rate at a stored place', batch(499, [[500, 99]]), 'Pulse conflict'],
  ...[[9, 24], [9, 251], [0, 99], [9, 'warmup', ''], [9, 'rest', 'x'.repeat(37)], [9], null].map(
    (row): [string, PulseTrace, string] => [
      JSON.stringify(row),
      batch(500, [[501, 99], row]),
      'Invalid pulse',
    ],
  ),
])('a batch is refused whole: %s', (_, trace, reason) => {
  expect(() => mergeTrace(log, trace)).toThrow(reason);
});

test('batches overlap, and energy only rises', () => {
  const next = mergeTrace(log, batch(490, samples(491, 20), { kcal: 12.5 }));
  expect([next.rows.length, next.kcal]).toEqual([510, 40]);
  expect(mergeTrace(next, batch(490, samples(491, 20), { kcal: 55 })).kcal).toBe(55);
});

test('the server gets one value for each moment, in order', () => {
  const rows: PulseRow[] = [
    [9, 'load', ''],
    [9, 100],
    [5, 90],
    [9, 110],
    [3, 'rest', 's'],
  ];
  expect(asPulse({ rows, kcal: 1 })).toEqual({
    samples: [
      [5, 90],
      [9, 110],
    ],
    phases: [
      { at: 3, phase: 'rest', set_id: 's' },
      { at: 9, phase: 'load', set_id: null },
    ],
    kcal: 1,
  });
});

function phone() {
  const kept = new Map<string, string>();
  const sent: number[] = [];
  const it = { during: async () => undefined as unknown };
  const store = createPulseTraceStore(createMemoryDisk(kept), async (_, pulse: PulseUpload) => {
    sent.push(pulse.samples.length);
    await it.during();
  });
  const retry = () => store.retryPulse('me', new Set(['w']));
  return { it, kept, sent, store, retry };
}

test('a trace is sent until the server has all of it', async () => {
  const { it, kept, sent, store, retry } = phone();
  let heard = 0;
  const stop = store.watchPulse('me', 'w', () => (heard += 1));
  expect(await store.saveBatch(batch(0, [[1, 'load', '']]))).toBe(1);
  await retry();
  expect(sent).toEqual([]);

  expect(await store.saveBatch(batch(1, samples(1, 5)))).toBe(6);
  it.during = () => Promise.reject(new Error('offline'));
  await retry();
  it.during = () => store.saveBatch(batch(6, samples(6, 2)));
  await retry();
  it.during = async () => undefined;
  await retry();
  await retry();
  expect([sent, heard]).toEqual([[5, 5, 7], 3]);
  expect([...kept.keys()]).toEqual(['vandelorix.pulse.v1.me.w']);

  stop();
  await expect(store.saveBatch(batch(9, samples(9, 1)))).rejects.toThrow('Pulse gap');
  const saved = store.saveBatch(batch(8, samples(8, 1)));
  await store.deletePulse('me', 'w');
  await saved;
  expect([kept.size, heard]).toEqual([0, 3]);
});

test.each<[string, object, boolean, number]>([
  ['goes out', {}, true, 1],
  ['follows its workout', { early: ['w'] }, false, 0],
  ['is tried again without an answer', { failure: new NetworkError() }, false, 1],
  ['is not tried for ever', { failure: new ApiError(404, 'Not found') }, true, 1],
])('a trace whose diary isn’t open %s', async (_, world, isDone, requests) => {
  const { early = [], failure } = world as { early?: string[]; failure?: Error };
  const { it, sent, store } = phone();
  await store.saveBatch(batch(0, samples(1, 5)));
  if (failure) it.during = () => Promise.reject(failure);
  const send = (diary: string) => store.sendWaiting(diary, async () => new Set(early));
  expect([await send('other'), await send('me')]).toEqual([true, isDone]);
  expect(sent).toHaveLength(requests);
});
