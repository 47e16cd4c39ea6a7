import * as fc from 'fast-check';

import { ApiError, NetworkError } from '@/api/errors';
import { createBodySizesStore } from '@/body/sizes/bodySizesStore';
import { applyPatch, withDay, filledFrom, withoutValues } from '@/body/sizes/sizeDays';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { BodySizesDay, BodySizesPatch } from '@/records/operationTypes';

const settled = () => new Promise(setImmediate);
const DAY = '2026-03-10';
const NOTHING = { weight_kg: null, girths: [] };
const weight = (kg: number): BodySizesPatch => ({ weight_kg: kg });
const waist = (cm: number): BodySizesPatch => ({ girths: [{ point: 'waist', side: 'none', cm }] });

type Fate = 'answered' | 'lost' | 'answer lost' | 'busy' | 'unauthorized' | 'refused';

/** A server that keeps its contract, and a connection that can fail before or after it has seen a request. */
function createServer() {
  let days: BodySizesDay[] = [];
  const aside = new Map<string, BodySizesDay>();
  const asked: string[] = [];
  const at = (date: string) => days.find(day => day.measured_on === date);
  const set = (date: string, day: BodySizesDay | null) => (days = withDay(days, date, day));
  const operations = {
    list: () => ({ items: days }),
    put(date: string, patch: BodySizesPatch) {
      set(date, applyPatch(at(date), date, patch, false));
      return at(date) ?? { measured_on: date, weight_kg: null, girths: [], by_coach: false };
    },
    remove(date: string, seen: Partial<BodySizesDay>) {
      const day = at(date);
      if (!day) return;
      const left = withoutValues(day, { ...NOTHING, ...seen });
      const taken = withoutValues(day, left);
      const before = aside.get(date);
      aside.set(date, before ? filledFrom(taken, before) : taken);
      set(date, left);
    },
    restore(date: string, seen: Partial<BodySizesDay>) {
      const old = aside.get(date);
      if (!old) return;
      const rest = withoutValues(old, { ...NOTHING, ...seen });
      aside.set(date, rest);
      const back = withoutValues(old, rest);
      const day = at(date);
      set(date, day ? filledFrom(day, back) : back);
    },
  };

  /** What happens to the next requests; without an entry they are answered. */
  const fates: Fate[] = [];
  const connection = { up: true };
  async function ask<T>(name: string, run: () => T): Promise<T> {
    await settled();
    const fate = connection.up ? (fates.shift() ?? 'answered') : 'lost';
    if (fate === 'lost') throw new NetworkError();
    if (fate === 'busy') throw new ApiError(503, 'later');
    if (fate === 'unauthorized') throw new ApiError(401, 'who?');
    asked.push(name);
    if (fate === 'refused') throw new ApiError(422, 'no');
    const answer = run();
    if (fate === 'answer lost') throw new NetworkError();
    return answer;
  }
  return {
    fates,
    connection,
    asked,
    days: () => days,
    calls: {
      list: () => ask('list', operations.list),
      put: (_: string, date: string, patch: BodySizesPatch) =>
        ask('put', () => operations.put(date, patch)),
      remove: (_: string, date: string, seen: Partial<BodySizesDay>) =>
        ask('remove', () => operations.remove(date, seen)),
      restore: (_: string, date: string, seen: Partial<BodySizesDay>) =>
        ask('restore', () => operations.restore(date, seen)),
    },
  };
}

type Server = ReturnType<typeof createServer>;

function createPhone(server: Server) {
  const kept = new Map<string, string>();
  const start = () => createBodySizesStore(server.calls, { disk: createMemoryDisk(kept) });
  let app = start();
  const state = () => app.store.get().me;
  return {
    kept,
    app: () => app,
    waiting: () => state()?.pending['']?.length ?? 0,
    values: () => valuesOf(state()?.shown.days ?? []),
    async load() {
      await app.load('me');
      await quiet();
    },
    async restart() {
      await quiet();
      app = start();
      await app.load('me');
    },
  };
}

async function quiet() {
  for (let turn = 0; turn < 40; turn += 1) await settled();
}

/** { '2026-03-10': { weight: 80, waist: 90 } } */
const valuesOf = (days: readonly BodySizesDay[]) =>
  Object.fromEntries(
    days.map(({ measured_on, weight_kg, girths }) => [
      measured_on,
      {
        ...(weight_kg !== null && { weight: weight_kg }),
        ...Object.fromEntries(girths.map(({ point, cm }) => [point, cm])),
      },
    ]),
  );

test('entries wait through a restart and reach the server in their order', async () => {
  const server = createServer();
  const phone = createPhone(server);
  await phone.load();
  server.connection.up = false;
  phone.app().save('me', DAY, weight(80), false);
  phone.app().save('me', DAY, waist(90), false);
  phone.app().remove('me', DAY);
  phone.app().save('me', DAY, weight(81), false);
  phone.app().setSide('me', 'thigh', 'left');
  await phone.restart();
  expect([phone.values(), phone.waiting()]).toEqual([{ [DAY]: { weight: 81 } }, 4]);
  expect(JSON.parse(phone.kept.get('vandelorix.body-sizes.v1.me') ?? '')).toMatchObject({
    sides: { thigh: 'left' },
    days: [],
    bothSides: false,
    ops: [{ kind: 'put' }, { kind: 'put' }, { kind: 'delete' }, { kind: 'put' }],
  });

  server.connection.up = true;
  server.asked.length = 0;
  await phone.load();
  expect(server.asked.slice(0, 5)).toEqual(['put', 'put', 'remove', 'put', 'list']);
  expect(valuesOf(server.days())).toEqual({ [DAY]: { weight: 81 } });
  expect(phone.app().store.get().me?.shown.sides).toEqual({ thigh: 'left' });
});

test.each([
  ['nothing but a weight that waits', null],
  ['an empty record', '{}'],
  ['days without their values', '{"days":[null],"ops":[null]}'],
])('a phone that has stored %s knows no list', async (_, text) => {
  const server = createServer();
  const phone = createPhone(server);
  server.connection.up = false;
  if (text) phone.kept.set('vandelorix.body-sizes.v1.me', text);
  else phone.app().save('me', DAY, weight(80), false);
  await phone.restart();
  expect([phone.app().store.get().me?.known, phone.waiting()]).toEqual([null, text ? 0 : 1]);
  server.connection.up = true;
  await phone.load();
  expect(phone.app().store.get().me?.known?.days).toHaveLength(text ? 0 : 1);
});

test.each<[Fate, number, object]>([
  ['refused', 0, {}],
  ['unauthorized', 1, { [DAY]: { weight: 80 } }],
  ['busy', 1, { [DAY]: { weight: 80 } }],
])('a weight that is %s leaves %i waiting', async (fate, waiting, values) => {
  const server = createServer();
  const phone = createPhone(server);
  await phone.load();
  server.fates.push(fate);
  phone.app().save('me', DAY, weight(80), false);
  await quiet();
  expect([phone.waiting(), phone.values()]).toEqual([waiting, values]);
});

test('a deletion that never went out is only forgotten; one that may have arrived is taken back', async () => {
  const server = createServer();
  const phone = createPhone(server);
  phone.app().save('me', DAY, weight(80), false);
  await phone.load();

  server.connection.up = false;
  phone.app().save('me', '2026-03-11', weight(81), false);
  phone.app().remove('me', DAY);
  await quiet();
  phone.app().restore('me', DAY);
  expect(phone.waiting()).toBe(1);

  server.connection.up = true;
  await phone.load();
  server.fates.push('answer lost');
  phone.app().remove('me', DAY);
  await quiet();
  phone.app().restore('me', DAY);
  await phone.load();
  expect(valuesOf(server.days())).toEqual({ [DAY]: { weight: 80 }, '2026-03-11': { weight: 81 } });
});

/** Whatever happens on the way, the phone shows what was typed last, and in the end the server and a second phone do too. */
test('nothing typed is lost', async () => {
  const date = fc.constantFrom('2026-03-10', '2026-03-11', '2026-03-12');
  const value = fc.integer({ min: 50, max: 99 });
  const fate = fc.constantFrom<Fate>('lost', 'answer lost', 'busy', 'unauthorized', 'answered');
  const step = fc.oneof(
    {
      weight: 3,
      arbitrary: fc.tuple(
        fc.constantFrom('weight', 'waist', 'remove', 'undo', 'undo'),
        date,
        value,
        fate,
      ),
    },
    { weight: 2, arbitrary: fc.tuple(fc.constantFrom('wait', 'load', 'restart', 'away', 'back')) },
    { weight: 1, arbitrary: fc.tuple(fc.constant('other phone'), value) },
  );
  type Values = Record<string, Record<string, number>>;

  await fc.assert(
    fc.asyncProperty(fc.array(step, { maxLength: 25, size: 'max' }), async story => {
      const server = createServer();
      const phone = createPhone(server);
      await phone.load();
      const typed: Values = {};
      const removed: Values = {};
      for (const [what, where, kg, next] of story) {
        if (next) server.fates.splice(0, Infinity, next);
        const day = String(where);
        if (what === 'weight' || what === 'waist') {
          const patch = what === 'weight' ? weight(Number(kg)) : waist(Number(kg));
          phone.app().save('me', day, patch, false);
          typed[day] = { ...typed[day], [what]: Number(kg) };
        }
        if (what === 'remove' && typed[day]) {
          phone.app().remove('me', day);
          removed[day] = typed[day];
          delete typed[day];
        }
        if (what === 'undo' && removed[day]) {
          phone.app().restore('me', day);
          typed[day] = { ...removed[day], ...typed[day] };
          delete removed[day];
        }
        if (what === 'wait') await settled();
        if (what === 'load') await phone.load();
        if (what === 'away') server.connection.up = false;
        if (what === 'back') server.connection.up = true;
        if (what === 'other phone') {
          await server.calls.put('me', '2026-04-01', weight(Number(where))).catch(() => undefined);
        }
        if (what === 'restart') {
          await phone.restart();
          // The offer to take a deletion back ends with the app.
          for (const gone of Object.keys(removed)) delete removed[gone];
        }
        const { '2026-04-01': _, ...own } = phone.values();
        expect(own).toEqual(typed);
      }
      server.connection.up = true;
      server.fates.length = 0;
      await phone.load();
      const other = createPhone(server);
      await other.load();
      expect(phone.waiting()).toBe(0);
      expect(valuesOf(server.days())).toMatchObject(typed);
      expect([phone.values(), other.values()]).toEqual([
        valuesOf(server.days()),
        valuesOf(server.days()),
      ]);
    }),
    { numRuns: 600 },
  );
});
