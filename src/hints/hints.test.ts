import { ApiError, NetworkError } from '@/api/errors';
import {
  afterSent,
  NO_PENDING,
  parseStoredHints,
  pendDisabled,
  pendForget,
  pendReset,
  pendShown,
} from '@/hints/hintState';
import { createHintStore } from '@/hints/hintStore';
import { createHintViewCounts } from '@/hints/hintViewCountsStore';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { HintsUpdate } from '@/records/operationTypes';

const settled = async () => {
  for (let n = 0; n < 8; n += 1) await new Promise(setImmediate);
};

/** A phone with a server that can be switched off or made to refuse. */
function phone(disk = createMemoryDisk()) {
  const asked: unknown[] = [];
  const it = {
    failure: null as Error | null,
    kept: new Set<string>(['old']),
    disabled: false,
    signedIn: 'me',
  };
  const answer = async (request: unknown, change: () => void = () => undefined) => {
    asked.push(request);
    await Promise.resolve();
    if (it.failure) throw it.failure;
    change();
    return { disabled: it.disabled, shown: [...it.kept].map(key => ({ key })) };
  };
  const hints = createHintStore(
    {
      get: () => answer('get'),
      reset: () => answer('reset', () => it.kept.clear()),
      update: (update: HintsUpdate) =>
        answer(update, () => {
          update.forget?.forEach(key => it.kept.delete(key));
          update.shown.forEach(key => it.kept.add(key));
          it.disabled = update.disabled ?? it.disabled;
        }),
    },
    { disk, now: () => 0 },
    userId => userId === it.signedIn,
  );
  const state = () => hints.store.get().me;
  return { it, asked, hints, disk, shown: () => state()?.shown.shown, known: () => state()?.known };
}

test('only changes that are new and well formed go out, the last word of each key', async () => {
  const { hints, asked, shown } = phone();
  await hints.load('me');
  for (const key of ['Home', 'a b', 'x'.repeat(65), '', 'old']) hints.markShown('me', key);
  hints.forget('me', 'never');
  expect(asked).toEqual(['get']);

  hints.markShown('me', 'home.start');
  hints.forget('me', 'home.start');
  hints.setDisabled('me', true);
  hints.setDisabled('me', false);
  await settled();
  expect(asked).toEqual(['get', { shown: [], forget: ['home.start'], disabled: false }]);
  expect(shown()).toEqual(['old']);
});

test('a reset goes before the keys marked after it', async () => {
  const { hints, asked, shown } = phone();
  await hints.load('me');
  hints.reset('me');
  hints.markShown('me', 'new');
  expect(shown()).toEqual(['new']);
  await settled();
  expect(asked).toEqual(['get', 'reset', { shown: ['new'] }]);
  expect(shown()).toEqual(['new']);
});

test.each([
  ['422', new ApiError(422, ''), false],
  ['401', new ApiError(401, ''), true],
  ['408', new ApiError(408, ''), true],
  ['429', new ApiError(429, ''), true],
  ['503', new ApiError(503, ''), true],
  ['no answer', new NetworkError(), true],
])('%s: a change stays for the next start: %#', async (_, failure, stays) => {
  const first = phone();
  first.it.failure = failure;
  first.hints.markShown('me', 'new');
  await settled();
  expect(first.shown()).toEqual(stays ? ['new'] : []);

  const second = phone(first.disk);
  await second.hints.load('me');
  expect([...second.it.kept]).toEqual(stays ? ['old', 'new'] : ['old']);
});

test('what waits of one account never goes out as another’s', async () => {
  const { it, hints, asked } = phone();
  await hints.load('me');
  hints.markShown('me', 'first');
  await new Promise(setImmediate);
  hints.markShown('me', 'second');
  it.signedIn = 'other';
  await hints.load('me');
  await settled();
  expect(JSON.stringify(asked)).not.toContain('second');
  it.signedIn = 'me';
  await hints.load('me');
  expect([...it.kept]).toEqual(['old', 'first', 'second']);
});

test('what changes while a request is under way stays pending', () => {
  const sent = pendDisabled(pendShown(NO_PENDING, 'a'), true);
  expect(afterSent(pendShown(sent, 'b'), sent)).toEqual({ shown: ['b'] });
  expect(afterSent(pendForget(sent, 'a'), sent)).toEqual({ shown: [], forget: ['a'] });
  expect(afterSent(pendDisabled(sent, false), sent)).toEqual({ shown: [], disabled: false });
  const reset = pendShown(pendReset(), 'a');
  expect(afterSent(reset, sent)).toBe(reset);
});

test('the switch tells which use it has found, unless the first one replaced the unknown', () => {
  const twice = (seen?: string) => pendDisabled(pendDisabled(NO_PENDING, true, seen), false, 'new');
  expect(twice('theirs').switches).toEqual(['theirs', expect.any(String)]);
  expect(twice().switches).toBeUndefined();
});

test('a stored record is read with what is sound in it', () => {
  expect(parseStoredHints('{')).toBeNull();
  const stored = {
    state: { disabled: 1, shown: ['a', 7, 'B', 'a'] },
    pending: { shown: 'a', forget: [], reset: true, disabled: null },
  };
  expect(parseStoredHints(JSON.stringify(stored))).toEqual({
    state: { disabled: false, shown: ['a'] },
    pending: { shown: [], reset: true },
  });
});

test('views are counted over restarts, and only sound counts are read', async () => {
  const stored = JSON.stringify({ 'home.start': 2, 'body.add': -1, 'calendar.plan': 'x' });
  const kept = new Map([['vandelorix.hints.views.v1.me', stored]]);
  const views = createHintViewCounts(createMemoryDisk(kept));
  expect(
    await Promise.all([
      views.noteHintView('me', 'body.add'),
      views.noteHintView('me', 'home.start'),
    ]),
  ).toEqual([1, 3]);
  await views.clearHintViews('me', 'home.start');
  expect(kept.get('vandelorix.hints.views.v1.me')).toBe('{"body.add":1}');
  await views.clearHintViews('me');
  expect(views.hintViews('me', 'body.add')).toBe(0);
});
