/*
 * Keeps the body sizes of each diary on the phone and carries edits to the server through one
 * queue per diary. Saving, removing or restoring a day appends an operation, and `withOps` folds
 * the waiting operations over the known days. `sendFirst` sends the head of the queue and returns
 * a function that brings the known days up to date with the result. The chosen sides take another
 * path: they go through `accept`, never enter the queue and are not part of what the server lists.
 * What is written to the phone holds days, sides and waiting operations, and `readStored` turns it
 * back into known sizes and a queue.
 */
import {
  deleteBodySizesProfilesProfileIdBodySizesMeasuredOnDelete,
  listBodySizesProfilesProfileIdBodySizesGet,
  putBodySizesProfilesProfileIdBodySizesMeasuredOnPut,
  restoreBodySizesProfilesProfileIdBodySizesMeasuredOnRestorePost,
} from '@/api/operations';
import type { RequestOptions } from '@/api/transport';
import type { GirthSide } from '@/body/sizes/girthSlots';
import { type BodySizesOp, unappliedPatch, withDay, withOps } from '@/body/sizes/sizeDays';
import { sizesEditSummary } from '@/body/sizes/sizesEditSummary';
import { createDiaryStore, type DiaryStoreTools } from '@/foundation/store/diaryStore';
import { newId } from '@/foundation/store/newId';
import { membersOf } from '@/foundation/store/storedValue';
import type { BodySizesDay, BodySizesPatch, BodySizeValues } from '@/records/operationTypes';

export type MeasuredSide = Exclude<GirthSide, 'none'>;

interface BodySizes {
  /** By date. */
  days: readonly BodySizesDay[];
  /** By paired point: the one that is measured while only one is. The phone's own choice. */
  sides: Readonly<Record<string, MeasuredSide>>;
  bothSides: boolean;
}

const appServer = {
  list: listBodySizesProfilesProfileIdBodySizesGet,
  put: putBodySizesProfilesProfileIdBodySizesMeasuredOnPut,
  // The remembered day goes out as the JSON body. `json` stands after the spread of the options,
  // so it wins over a body already set there.
  remove: (diaryId: string, day: string, seen: Partial<BodySizesDay>, options?: RequestOptions) =>
    deleteBodySizesProfilesProfileIdBodySizesMeasuredOnDelete(diaryId, day, {
      ...options,
      json: seen,
    }),
  restore: (diaryId: string, day: string, seen: Partial<BodySizesDay>, options?: RequestOptions) =>
    restoreBodySizesProfilesProfileIdBodySizesMeasuredOnRestorePost(diaryId, day, {
      ...options,
      json: seen,
    }),
};

type Queue = readonly BodySizesOp[];

/** All edits of a diary wait in one queue: a deletion and a later entry of the same day must not change places. */
const ALL = '';

/** Weight and girths of each diary. */
export function createBodySizesStore(server = appServer, phone: DiaryStoreTools = {}) {
  const { now = Date.now } = phone;

  /** Sends the first edit of the queue. */
  async function sendFirst(diaryId: string, op: BodySizesOp, options: RequestOptions) {
    if (op.kind === 'put') {
      const { patch, seen } = op;
      // An age is sent instead of the phone's time. An edit queued at 1000 and sent at 61000 has
      // an age of 60000 ms. If the clock was set back in between, the difference is negative and 0
      // is sent.
      const age_ms = Math.max(0, now() - op.at);
      const day = await server.put(diaryId, op.date, { ...patch, seen, age_ms }, options);
      // A function is returned, not a finished list, so that it can be applied to the days as they
      // are after the request. For a put, the day in the server's answer is what counts.
      return (days: BodySizes['days']) => withDay(days, op.date, day);
    }
    if (op.kind === 'delete') await server.remove(diaryId, op.date, op.taken ?? {}, options);
    else await server.restore(diaryId, op.date, op.day ?? {}, options);
    // The answers to a deletion and to a restoring are not used; the same fold that previews a
    // waiting edit now makes it part of the known days.
    return (days: BodySizes['days']) => withOps(days, [op]);
  }

  const diaries = createDiaryStore<BodySizes, Queue>(
    {
      key: 'vandelorix.body-sizes.v1.',
      empty: { days: [], sides: {}, bothSides: false },
      startsEmpty: true,
      apply: (sizes, ops) => ({ ...sizes, days: withOps(sizes.days, ops) }),
      async fetch(diaryId) {
        const { items } = await server.list(diaryId);
        // The sides here are only fillers, because the server's list has none; `keep` replaces
        // them with the phone's own choice.
        return { days: withOps(items, []), sides: {}, bothSides: false };
      },
      // Takes the days from the first value and all else from the second. `days` must come after
      // the spread, or the old list would overwrite the new one.
      keep: ({ days }, known) => ({ ...known, days }),
      async send(diaryId, [op], _slot, _seen, options) {
        // With an empty queue there is no `op`: nothing is sent, and the function returned below
        // gives the sizes back unchanged.
        const fold = op && (await sendFirst(diaryId, op, options));
        return sizes => (fold ? { ...sizes, days: fold(sizes.days) } : sizes);
      },
      queue: {
        idOf: ([op]) => op?.id ?? '',
        left(queue, [sent]) {
          // The sent edit is removed by its id and not by its place, so edits appended during the
          // request stay: with a sent from [a, b] and c added meanwhile, [b, c] is left. An empty
          // rest is reported as undefined.
          const rest = queue.filter(({ id }) => id !== sent?.id);
          return rest.length > 0 ? rest : undefined;
        },
      },
      fetchesAfter: true,
      // Only a put can leave something over. Its patch is cut down to what `unappliedPatch`
      // returns for the day of that date, while id, date and time stay as they were; without such
      // a rest, nothing is set aside.
      setAside({ days }, [op]) {
        if (op?.kind !== 'put') return undefined;
        const patch = unappliedPatch(dayAt(days, op.date), op.patch);
        return patch ? [{ ...op, patch }] : undefined;
      },
      told: ([op]) => (op ? sizesEditSummary(op) : ''),
      read: readStored,
      write({ known, pending }) {
        // When nothing is known, `days` is undefined here. `readStored` then reports the sizes as
        // unknown but still takes over the waiting operations.
        const { days, sides, bothSides = false } = known ?? {};
        return { sides, days, ops: pending[ALL] ?? [], bothSides };
      },
    },
    phone,
  );

  const queueOf = (diaryId: string): Queue => diaries.store.get()[diaryId]?.pending[ALL] ?? [];

  function add(diaryId: string, edit: EditOf<BodySizesOp>) {
    // The time given here is what `sendFirst` later computes the age from, so it must be the
    // moment of the edit and not of the sending.
    const op: BodySizesOp = { id: newId(), at: now(), ...edit };
    diaries.change(diaryId, ALL, (queue = []) => [...queue, op]);
  }

  /** Days as they were when they were last deleted, by diary and date. */
  const taken = new Map<string, BodySizesDay | null>();

  return {
    store: diaries.store,
    sendWaiting: diaries.sendWaiting,
    /** Sends what waits, then asks for the newest. */
    load: diaries.refresh,

    save: (diaryId: string, date: string, patch: BodySizesPatch, byCoach: boolean) => {
      // The values the user had on the screen travel with the patch as `seen`. A day without an
      // entry counts as one with no weight and no girths.
      const seen = dayAt(diaries.store.get()[diaryId]?.shown.days, date) ?? NO_VALUES;
      add(diaryId, { date, kind: 'put', patch, byCoach, seen });
    },

    remove: (diaryId: string, date: string) => {
      const day = dayAt(diaries.store.get()[diaryId]?.shown.days, date);
      if (!day) return;
      // Kept in memory only, for a restoring that comes after the deletion has left the queue.
      taken.set(`${diaryId} ${date}`, day);
      add(diaryId, { date, kind: 'delete', taken: day });
    },

    /** Takes the last deletion of the day back. */
    restore: (diaryId: string, date: string) => {
      const queue = queueOf(diaryId);
      const deletion = queue.findLast(op => op.kind === 'delete' && op.date === date);
      // The first edit of the queue is not taken out, because it may have reached the server
      // although no answer came.
      if (deletion && deletion !== queue[0] && deletion === queue.at(-1)) {
        // The deletion can simply be dropped when it is last but not first: [put, delete] becomes
        // [put]. With [delete], or with a later edit as in [put, delete, put], a restoring is
        // appended instead.
        diaries.change(diaryId, ALL, (ops = []) => ops.filter(({ id }) => id !== deletion.id));
        return;
      }
      // The day comes from the waiting deletion, else from the last one remembered in `taken`,
      // else it is null, and then an empty object is sent.
      const day = deletion?.kind === 'delete' ? deletion.taken : null;
      add(diaryId, {
        date,
        kind: 'restore',
        day: day ?? taken.get(`${diaryId} ${date}`) ?? null,
      });
    },

    setSide: (diaryId: string, point: string, side: MeasuredSide) =>
      diaries.accept(diaryId, sizes => ({ ...sizes, sides: { ...sizes.sides, [point]: side } })),
    setBothSides: (diaryId: string, bothSides: boolean) =>
      diaries.accept(diaryId, sizes => ({ ...sizes, bothSides })),
  };
}

const NO_VALUES: BodySizeValues = { weight_kg: null, girths: [] };

const dayAt = (days: BodySizes['days'] | undefined, date: string) =>
  days?.find(({ measured_on }) => measured_on === date);

/** An edit of any kind, without its id and time. */
type EditOf<Op> = Op extends unknown ? Omit<Op, 'id' | 'at'> : never;

/**
 * Checks only that there is a list of girths, which the code here iterates over; other members are
 * not examined.
 */
const isDay = (value: unknown) => Array.isArray(membersOf(value).girths);
const isOp = (value: unknown) => typeof membersOf(value).kind === 'string';

/** Without a list that can be understood, nothing is known, and the server is asked. */
function readStored(stored: unknown) {
  const { sides, days, ops, bothSides } = membersOf(stored);
  // One unreadable day makes the whole list unknown, whereas unreadable operations are dropped one
  // by one and the rest of the queue survives.
  const isKnown = Array.isArray(days) && days.every(isDay);
  const known: BodySizes = {
    days: days as BodySizes['days'],
    sides: membersOf(sides) as BodySizes['sides'],
    bothSides: bothSides === true,
  };
  const queue = Array.isArray(ops) ? (ops.filter(isOp) as Queue) : [];
  const pending: Record<string, Queue> = queue.length > 0 ? { [ALL]: queue } : {};
  return { known: isKnown ? known : null, pending };
}

export const bodySizesStore = createBodySizesStore();
