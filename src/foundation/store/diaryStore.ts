import { signInNumber } from '@/api/authToken';
import type { ApiError } from '@/api/errors';
import { asApiError, refusedStatus } from '@/foundation/store/failures';
import { tellRefused } from '@/foundation/store/refusedChangeService';
import { createStore } from '@/foundation/store/store';
import type { Store } from '@/foundation/store/store';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';

/*
 * The one factory of the small offline stores: a record for each diary (or account), shown = known + pending.
 *
 *   const steps = createDiaryStore<Steps, number | null>({ key, empty, apply, fetch, send, read, write });
 *   steps.change(diaryId, exerciseId, 5);                             // shown at once, stored, then sent
 *   void steps.load(diaryId);                                         // whenever a screen that reads it shows
 *   const shown = useStore(steps.store, all => all[diaryId]?.shown);  // absent until something is known
 *
 * A change belongs to a slot (an exercise, a set, '' for the whole record), and a later one takes its place. A slot has
 * one request under way at a time, so the server ends with the newest change. A store that makes its changes online only
 * sends them itself, then calls `accept`; `refresh` asks for the server's state now.
 */

interface DiaryState<Known, Change> {
  /** The known state with the pending changes on top. */
  shown: Known;
  /** What the server said last; null while neither the phone nor the server has told anything. */
  known: Known | null;
  /** By slot, the latest change last. */
  pending: Readonly<Record<string, Change>>;
}

export interface DiaryStoreDescription<Known, Change> {
  /** The start of the record's key on the phone; the id of the diary is added to it. */
  key: string;
  empty: Known;
  apply: (known: Known, change: Change, slot: string) => Known;
  /** Without it the store only sends. */
  fetch?: (id: string) => Promise<Known>;
  /** What a fetched state takes over of the known one: the phone's own choices, which no server knows. */
  keep?: (fetched: Known, known: Known) => Known;
  /** Once the phone's record is read, `shown` is there, even when nothing was stored. */
  startsEmpty?: boolean;
  /** Resolves with what the answer makes of the known state. */
  send: (id: string, change: Change, slot: string) => Promise<(known: Known) => Known>;
  /**
   * Makes a change anew that was made before anything was known, so that it doesn't replace what
   * the user hasn't seen. Such changes wait until the server has told its state.
   */
  ontoUnseen?: (known: Known, change: Change, slot: string) => Change;
  /** The answer to a change is the whole state, so it counts as a fetch; so does what is accepted. */
  answersAll?: boolean;
  /** The answers don't tell everything: it fetches once the last change of a slot is taken. */
  fetchesAfter?: boolean;
  /** Answers that refuse a change for good; every 4xx that judges the change itself unless said otherwise. */
  refused?: (error: ApiError) => boolean;
  /**
   * Names a refused change to the user, with what was typed. Without this function it is dropped silently: only for
   * what nobody would miss.
   */
  told?: (change: Change, slot: string) => string;
  /** Refused changes that stay on the phone, because too much was typed: they are sent again at the next start. */
  keepsRefused?: (change: Change) => boolean;
  /**
   * What is still to be sent of a slot once `sent` is settled. Without this function, a newer
   * change is sent whole.
   */
  left?: (current: Change, sent: Change) => Change | undefined;
  /** Takes the stored value, already parsed; null or an error means nothing stored. */
  read: (stored: unknown) => Pick<DiaryState<Known, Change>, 'known' | 'pending'> | null;
  write: (state: DiaryState<Known, Change>) => unknown;
}

type Update<Change> = (pending: Change | undefined) => Change;

export interface DiaryStore<Known, Change> {
  /** By diary id. */
  store: Store<Readonly<Record<string, DiaryState<Known, Change>>>>;
  /** Takes the change, or a function that makes it of the one still pending. */
  change: (id: string, slot: string, next: Change | Update<Change>) => void;
  /** Sends what is pending, then fetches unless the last answer is younger than a minute. Never fails. */
  load: (id: string) => Promise<void>;
  /** The same, but always fetches. */
  refresh: (id: string) => Promise<void>;
  /** Reads only the phone's own record, without the server. */
  readStored: (id: string) => Promise<void>;
  /** Takes over what the server is known to hold now; an answer already on its way no longer counts. */
  accept: (id: string, fold: (known: Known) => Known) => void;
}

/** What a store has of the phone; tests give their own. */
export interface StorePhone {
  disk?: Disk;
  now?: () => number;
  /** Changes whenever somebody signs in or out. */
  signIn?: () => number;
  after?: (ms: number, run: () => void) => void;
}

const FRESH_MS = 60_000;
const FIRST_RETRY_MS = 5_000;
const LONGEST_RETRY_MS = 60_000;

/** What runs for one diary; nothing of it is shown. */
class Run<Change> {
  /** The sign-in under which the diary was last used: under another one its changes would be refused and lost. */
  signIn: number | null = null;
  reading: Promise<void> | null = null;
  /** Stays false when the record could not be read: then it is left as it is for the next start. */
  hasRead = false;
  /** Changes made before the stored record was read: they are made once more on top of it. */
  early: { slot: string; update: Update<Change> }[] = [];
  loading: Promise<void> | null = null;
  sending = new Map<string, Promise<void>>();
  /** By slot, the refused change that is kept. */
  refused = new Map<string, Change>();
  writing: Promise<void> | null = null;
  unwritten = false;
  answeredAt: number | null = null;
  /** The next try after a failure is due. */
  retries = false;
  retryMs = FIRST_RETRY_MS;
  /** Rises whenever a fetch that is on its way becomes outdated. */
  turn = 0;
}

function runAfter(ms: number, run: () => void) {
  const timer: unknown = setTimeout(run, ms);
  // Node would not end before it; phones and browsers give a number.
  if (typeof timer === 'object') (timer as NodeJS.Timeout).unref();
}

export function createDiaryStore<Known, Change>(
  description: DiaryStoreDescription<Known, Change>,
  { disk = phoneDisk, now = Date.now, signIn = signInNumber, after = runAfter }: StorePhone = {},
): DiaryStore<Known, Change> {
  type State = DiaryState<Known, Change>;
  const { empty, apply, ontoUnseen, told } = description;
  const refused = description.refused ?? (({ status }) => refusedStatus(status));
  const left = description.left ?? ((current, sent) => (current === sent ? undefined : current));
  const store = createStore<Readonly<Record<string, State>>>({});
  const runs = new Map<string, Run<Change>>();

  const stateOf = (id: string): State =>
    store.get()[id] ?? { shown: empty, known: null, pending: {} };

  function runOf(id: string): Run<Change> {
    const run = runs.get(id) ?? new Run<Change>();
    runs.set(id, run);
    return run;
  }

  function show(id: string, { known, pending }: Pick<State, 'known' | 'pending'>) {
    const shown = Object.entries(pending).reduce(
      (state, [slot, change]) => apply(state, change, slot),
      known ?? empty,
    );
    store.set(all => ({ ...all, [id]: { shown, known, pending } }));
  }

  function put(id: string, patch: Partial<Pick<State, 'known' | 'pending'>>) {
    show(id, { ...stateOf(id), ...patch });
    const run = runOf(id);
    run.unwritten = true;
    if (run.hasRead) run.writing ??= write(id, run);
  }

  /** One write at a time, always of the newest state. */
  async function write(id: string, run: Run<Change>) {
    while (run.unwritten) {
      run.unwritten = false;
      const text = JSON.stringify(description.write(stateOf(id)));
      // After a failed write the change lives on in memory, and the next write takes it along.
      await disk.set(description.key + id, text).catch(() => undefined);
    }
    run.writing = null;
  }

  /** Nothing is written or sent before the stored record has been read, or one early tap would wipe it. */
  async function read(id: string, run: Run<Change>) {
    const text = await disk.get(description.key + id).catch(() => undefined);
    const stored = text ? parse(text) : null;
    const pending = { ...stored?.pending };
    for (const { slot, update } of run.early) pending[slot] = update(pending[slot]);
    run.early = [];
    run.hasRead = text !== undefined;
    if (stored || run.unwritten || description.startsEmpty)
      show(id, { known: stored?.known ?? null, pending });
    if (run.hasRead && run.unwritten) run.writing = write(id, run);
  }

  function parse(text: string) {
    try {
      return description.read(JSON.parse(text));
    } catch {
      // A corrupt record counts as none.
      return null;
    }
  }

  const ready = (id: string, run = runOf(id)) => (run.reading ??= read(id, run));

  function send(id: string, slot: string): Promise<void> {
    const { sending } = runOf(id);
    const running = sending.get(slot) ?? sendAll(id, slot);
    sending.set(slot, running);
    return running;
  }

  /**
   * Sends the slot's change and the newer ones made meanwhile, until none is left or the server
   * doesn't take one now.
   */
  async function sendAll(id: string, slot: string) {
    const run = runOf(id);
    let isTaken = false;
    await ready(id);
    for (;;) {
      await run.writing;
      const sender = signIn();
      if (run.signIn !== sender) break;
      const change = stateOf(id).pending[slot];
      if (change === undefined || run.refused.get(slot) === change) {
        if (isTaken && description.fetchesAfter) void refresh(id);
        break;
      }
      if (ontoUnseen && stateOf(id).known === null) {
        const isKnown = await fetchNewest(id, run).then(
          () => true,
          () => false, // Without an answer it waits for the next load.
        );
        if (isKnown) continue;
        break;
      }
      try {
        const fold = await description.send(id, change, slot);
        if (description.answersAll) run.answeredAt = now();
        settle(id, slot, change, fold);
        isTaken = true;
      } catch (error) {
        const refusal = asApiError(error);
        if (signIn() !== sender) continue;
        if (refusal && refused(refusal)) {
          if (told) tellRefused(told(change, slot), refusal);
          if (description.keepsRefused?.(change)) run.refused.set(slot, change);
          else settle(id, slot, change);
          if (description.fetch) void refresh(id);
        } else if (stateOf(id).pending[slot] === change) break;
      }
    }
    // There must be no `await` between the last look and this line, because a change made in
    // between would wait for the next load.
    run.sending.delete(slot);
    retryLater(id, run);
  }

  /** Something was never sent or never seen. */
  function lacksAnswer(id: string, { refused: kept }: Run<Change>): boolean {
    const { known, pending } = stateOf(id);
    const waits = Object.entries(pending).some(([slot, change]) => kept.get(slot) !== change);
    return waits || (description.fetch !== undefined && known === null);
  }

  /** One lost request must not leave a screen waiting until it is opened again. */
  function retryLater(id: string, run: Run<Change>) {
    if (run.retries) return;
    if (!lacksAnswer(id, run)) {
      run.retryMs = FIRST_RETRY_MS;
      return;
    }
    run.retries = true;
    after(run.retryMs, () => {
      run.retries = false;
      if (run.signIn === signIn() && lacksAnswer(id, run)) void load(id);
    });
    run.retryMs = Math.min(run.retryMs * 2, LONGEST_RETRY_MS);
  }

  function settle(id: string, slot: string, sent: Change, fold?: (known: Known) => Known) {
    const { known, pending } = stateOf(id);
    const { [slot]: current, ...others } = pending;
    const rest = current === undefined ? undefined : left(current, sent);
    runOf(id).turn += 1;
    put(id, {
      known: fold ? fold(known ?? empty) : known,
      pending: rest === undefined ? others : { ...pending, [slot]: rest },
    });
  }

  /**
   * The difference may be negative: a phone whose clock was set back must not wait until it has
   * caught up.
   */
  const isFresh = ({ answeredAt }: Run<Change>) =>
    answeredAt !== null && Math.abs(now() - answeredAt) < FRESH_MS;

  async function fetchNewest(id: string, run: Run<Change>) {
    while (description.fetch && !isFresh(run)) {
      const { turn } = run;
      const fetched = await description.fetch(id);
      // A change was settled during the request, and the answer may not contain it, so the server
      // is asked again.
      if (turn !== run.turn) continue;
      run.answeredAt = now();
      learn(id, fetched);
    }
  }

  function learn(id: string, fetched: Known) {
    const { known, pending } = stateOf(id);
    if (known !== null || !ontoUnseen) {
      put(id, { known: known && description.keep ? description.keep(fetched, known) : fetched });
      return;
    }
    const made = Object.entries(pending).map(([slot, change]) => [
      slot,
      ontoUnseen(fetched, change, slot),
    ]);
    put(id, { known: fetched, pending: Object.fromEntries(made) });
  }

  async function loadNow(id: string, run: Run<Change>) {
    await ready(id);
    for (const slot of Object.keys(stateOf(id).pending)) await send(id, slot);
    // Without an answer everything stays as it is, and the next load asks again.
    await fetchNewest(id, run).catch(() => undefined);
  }

  function load(id: string): Promise<void> {
    const run = runOf(id);
    const idle = isFresh(run) && Object.keys(stateOf(id).pending).length === 0;
    if (idle && !run.loading) return Promise.resolve();
    run.loading ??= loadNow(id, run).finally(() => {
      run.loading = null;
      retryLater(id, run);
    });
    return run.loading;
  }

  function refresh(id: string): Promise<void> {
    const run = runOf(id);
    run.turn += 1;
    run.answeredAt = null;
    // The load under way may have fetched already, so another one follows if it has.
    return run.loading?.then(() => (isFresh(run) ? undefined : load(id))) ?? load(id);
  }

  /** Called by a screen that shows the diary. */
  const used = (id: string) => {
    const run = runOf(id);
    run.signIn = signIn();
    return run;
  };

  return {
    store,
    load(id) {
      used(id);
      return load(id);
    },
    refresh(id) {
      used(id);
      return refresh(id);
    },
    readStored: id => ready(id),
    change(id, slot, next) {
      const run = used(id);
      const { [slot]: current, ...others } = stateOf(id).pending;
      const update = typeof next === 'function' ? (next as Update<Change>) : () => next;
      const change = update(current);
      if (change !== current) {
        if (!run.hasRead) run.early.push({ slot, update });
        put(id, { pending: { ...others, [slot]: change } });
      }
      void send(id, slot);
    },
    accept(id, fold) {
      const take = () => {
        const known = fold(stateOf(id).known ?? empty);
        runOf(id).turn += 1;
        if (known !== stateOf(id).known) put(id, { known });
      };
      if (description.answersAll) runOf(id).answeredAt = now();
      if (runOf(id).hasRead) take();
      else void ready(id).then(take);
    },
  };
}
