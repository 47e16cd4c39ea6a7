import type { WorkoutStorage } from '@/engine/sync/workoutStorageStore';
import type { PulseTraceStore } from '@/engine/watch/pulseTraceStore';
import { acceptEntry, applyCommand, sameRecordedSet } from '@/engine/watch/wearCommands';
import { createWearHealthRecorder } from '@/engine/watch/wearHealthService';
import {
  type OfflineEntry,
  PROTOCOL_VERSION,
  type TraceOutcome,
  type TraceAck,
  type WearCommand,
  type WearReply,
  type WearReplyHead,
} from '@/engine/watch/wearProtocol';
import { offlinePlan, snapshot } from '@/engine/watch/wearSnapshot';
import type { WearConnection, WearNative, WearSelection } from '@/engine/watch/wearStore';
import type { Store } from '@/foundation/store/store';
import { parseStored } from '@/foundation/store/storedValue';
import type { OutboxEntry, WorkoutStore } from '@/records/workoutTypes';

/** A message to the watch must stay below it, in characters and in bytes. */
const MAX_REPLY = 95_000;
const RETRY_MS = 60_000;

interface WearTools {
  native: WearNative;
  store: Pick<Store<WorkoutStore>, 'get' | 'subscribe'>;
  storage: Pick<WorkoutStorage, 'loadActive' | 'loadQueue'>;
  pulse: Pick<PulseTraceStore, 'saveBatch' | 'localPulse' | 'uploadPulse' | 'retryPulse'>;
  /** The exercise's own weight step in a diary. */
  stepOf: (diaryId: string, exerciseId: string) => number | null;
  connection: WearConnection;
  selection: WearSelection;
  now: () => number;
  /** Repeats a task until the returned function is called. */
  every: (ms: number, task: () => void) => () => void;
}

type Outcome = Partial<Pick<WearReplyHead, 'error' | 'receipt' | 'traceId' | 'through'>>;

/** Answers the watch and does on the phone what the user did there. Only the user's own diary takes part. */
export function createWearBridge(tools: WearTools) {
  const { native, store, storage, pulse, connection, selection, now, every } = tools;
  const health = createWearHealthRecorder(tools);
  let diaryId: string | null = null;
  let isOwn = false;
  let ack = 0;
  /** The state that the last applied command has changed. */
  let appliedKey = '';

  function isAllowed(): boolean {
    const { active } = store.get();
    return isOwn && diaryId !== null && (!active || active.profile_id === diaryId);
  }

  /** The workout that the watch may see and change. */
  function shownWorkout() {
    const { active, canEdit, ready } = store.get();
    return isAllowed() && canEdit && ready ? active : null;
  }

  function shownSnapshot() {
    const workout = shownWorkout();
    if (!workout) return null;
    const focus = selection.id === workout.id ? selection.exercise : null;
    return { workout, view: snapshot(store.get(), workout, focus, stepOf) };
  }

  const stepOf = (exerciseId: string) => (diaryId ? tools.stepOf(diaryId, exerciseId) : null);

  /** Gives a function that tells whether the diary of this moment is still open. */
  function sameDiary(): () => boolean {
    const before = diaryId;
    return () => isAllowed() && diaryId === before;
  }

  function send(node: string, text: string) {
    // The watch asks again when no answer comes.
    void native.reply(node, text).catch(() => undefined);
  }

  function answer(node: string, command: WearCommand, outcome: Outcome = {}) {
    const { traceId, through, error = '', receipt } = outcome;
    const { seq, v, offline } = command;
    const head: WearReplyHead = { v: PROTOCOL_VERSION, seq, traceId, through, ack, error, receipt };
    if (v !== PROTOCOL_VERSION) {
      send(node, JSON.stringify(head));
      return;
    }
    const shown = shownSnapshot();
    const noWorkout = { finished: health.finishedId(), health: connection.health };
    const reply: WearReply = { ...head, ...(shown?.view ?? noWorkout) };
    if (offline === true && shown) {
      const plan = offlinePlan(store.get(), shown.workout, stepOf);
      const text = JSON.stringify({ ...reply, ...plan });
      if (text.length < MAX_REPLY && new TextEncoder().encode(text).length < MAX_REPLY) {
        send(node, text);
        return;
      }
    }
    send(node, JSON.stringify(reply));
  }

  /** Stores a batch of the heart rate; null when the command ends with it. */
  async function takeTrace(node: string, command: WearCommand): Promise<Outcome | null> {
    const { trace, seq, v, op } = command;
    if (!trace) return {};
    const answerTrace = (outcome: TraceOutcome) => {
      const reply: TraceAck = { seq, traceOnly: true, ...outcome };
      send(node, JSON.stringify(reply));
      return null;
    };
    const { active, lastFinished, rows, ready } = store.get();
    const done = rows.filter(({ status }) => status === 'done');
    const isKnown = [active, lastFinished, ...done].some(one => one && one.id === trace.id);
    const fits = trace.profile === diaryId && v === PROTOCOL_VERSION && op === 'sync';
    if (!isAllowed() || !ready || !fits || !isKnown) {
      return answerTrace({ error: 'Проверьте профиль' });
    }
    const isStill = sameDiary();
    const through = await pulse.saveBatch(trace).catch(() => null);
    if (through === null) return answerTrace({ error: 'Проверьте память телефона' });
    if (!isStill()) return null;
    const stored = { traceId: trace.id, through };
    if (trace.more) return answerTrace(stored);
    if (trace.id !== store.get().active?.id) {
      // The marker stays, so a failed upload is tried again.
      void pulse.uploadPulse(trace.profile, trace.id).catch(() => undefined);
    }
    return stored;
  }

  async function handle(node: string, body: string) {
    const command = readCommand(body);
    const trace = command?.trace ? await takeTrace(node, command) : {};
    if (!command || !trace) return;
    connection.seen = now();
    connection.version = command.version ?? '';
    connection.compatible = command.v === PROTOCOL_VERSION;
    const { ready, lastFinished } = store.get();
    if (command.offline && !ready) return;
    health.follow(command, {
      shown: shownWorkout(),
      lastFinished,
      diaryId,
      allowed: isAllowed(),
    });
    const finish = (outcome: Outcome) => answer(node, command, { ...trace, ...outcome });
    if (command.entry) await takeEntry(command, command.entry, finish);
    else run(command, finish);
  }

  function run(command: WearCommand, finish: (outcome: Outcome) => void) {
    if (command.op === 'sync' || command.seq === ack) {
      finish({});
      return;
    }
    const shown = shownSnapshot();
    if (!shown || (command.key === appliedKey && command.key !== shown.view.key)) {
      finish({ error: 'Данные изменились' });
      return;
    }
    const result = applyCommand(store.get(), shown.workout, shown.view, command);
    if (result === false) {
      finish({ error: 'Проверьте подход' });
      return;
    }
    appliedKey = shown.view.key;
    ack = command.seq;
    if (typeof result === 'string') select(shown.workout.id, result);
  }

  function select(workoutId: string, entryId: string) {
    selection.id = workoutId;
    selection.exercise = entryId;
    selection.select?.(entryId);
  }

  /** Work done on the watch alone gets its receipt only when the phone has it on its disk. */
  async function takeEntry(
    { v, op }: WearCommand,
    entry: OfflineEntry,
    finish: (outcome: Outcome) => void,
  ) {
    const { active, ready, canEdit } = store.get();
    const isOpen = isAllowed() && ready && canEdit && entry.profile === diaryId && entry.token;
    if (!isOpen || v !== PROTOCOL_VERSION || op !== 'sync') {
      finish({ error: 'Откройте свой профиль' });
      return;
    }
    const isStill = sameDiary();
    const settle = (isStored: boolean, error: string) => {
      if (isStill()) finish(isStored ? { receipt: entry.token } : { error });
    };
    if (entry.id !== active?.id) {
      const outbox = await storage.loadQueue(entry.profile, null);
      settle(isInFinished(store.get(), outbox, entry), 'Проверьте дневник');
      return;
    }
    switch (acceptEntry(store.get(), entry, now())) {
      case 'conflict':
        finish({ error: 'Проверьте дневник' });
        break;
      case 'applied':
        if (entry.exercise) select(entry.id, entry.exercise);
        break;
      case 'recorded': {
        const stored = await storage.loadActive(entry.profile);
        const isStored = stored?.id === entry.id && sameRecordedSet(stored, entry);
        settle(isStored, 'Ожидаем сохранения');
      }
    }
  }

  function retryUploads() {
    if (!diaryId || !isAllowed()) return;
    const done = store.get().rows.filter(({ status }) => status === 'done');
    // What fails now is tried again in the next round.
    void pulse.retryPulse(diaryId, new Set(done.map(({ id }) => id))).catch(() => undefined);
  }

  let stopRetries = () => {};
  let retriesFor = '';
  function watchUploads() {
    const { ready, pendingUploads, history, lastFinished } = store.get();
    const mayRetry = isAllowed() && ready;
    const facts = [mayRetry, diaryId, pendingUploads, Boolean(history), lastFinished?.id].join('/');
    if (facts === retriesFor) return;
    retriesFor = facts;
    stopRetries();
    stopRetries = () => {};
    if (!mayRetry) return;
    retryUploads();
    stopRetries = every(RETRY_MS, retryUploads);
  }

  return {
    start() {
      const commands = native.addListener('command', ({ node, body }) => void handle(node, body));
      const unsubscribe = store.subscribe(watchUploads);
      watchUploads();
      return () => {
        commands.remove();
        unsubscribe();
        stopRetries();
        retriesFor = '';
      };
    },
    /** `own`: somebody is signed in, and the open diary is his own. */
    follow(openDiary: string | null, own: boolean) {
      diaryId = openDiary;
      isOwn = own;
      watchUploads();
    },
  };
}

function readCommand(body: string): WearCommand | null {
  const command = parseStored(body) as WearCommand | null;
  return Number.isSafeInteger(command?.seq) ? command : null;
}

/** Whether the entry's workout was finished, here or on the server, with what the entry tells. */
function isInFinished(
  { rows: history, lastFinished, pendingUploads }: WorkoutStore,
  outbox: OutboxEntry[],
  entry: OfflineEntry,
): boolean {
  const isDone = (copy: Pick<OutboxEntry, 'id' | 'profile_id' | 'status'>) =>
    copy.id === entry.id && copy.profile_id === entry.profile && copy.status === 'done';
  const onServer = lastFinished && !('revision' in lastFinished) ? [lastFinished] : [];
  const copies = [...outbox, ...onServer].filter(isDone);
  if (entry.op !== 'finish') return copies.some(copy => sameRecordedSet(copy, entry));
  const rows = pendingUploads === 0 ? history.filter(isDone) : [];
  return [...copies, ...rows].some(
    ({ finished_at }) => !finished_at || Date.parse(finished_at) === entry.at,
  );
}
