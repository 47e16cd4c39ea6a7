import type { RememberedProfile, WorkoutQueue } from '@/engine/enginePorts';
import { workoutText } from '@/engine/sync/workoutText';
import { disk as phoneDisk, type Disk } from '@/platform/disk';
import type { TemplateRecord } from '@/records/templateTypes';
import type { CatalogExercise, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout, OutboxEntry, RestState } from '@/records/workoutTypes';

const LAST_PROFILE = 'vandelorix.workout.last-profile.v1';
const activeKey = (profileId: string) => `vandelorix.workout.active.v1.${profileId}`;
const outboxKey = (profileId: string) => `vandelorix.workout.outbox.v1.${profileId}`;
const coachKey = (accountId: string) => `vandelorix.coach-outbox.v1.${accountId}`;
const deletesKey = (profileId: string) => `vandelorix.workout.deletes.v1.${profileId}`;
const historyKey = (profileId: string) => `vandelorix.workout.history.v1.${profileId}`;
const unfinishedKey = (profileId: string) =>
  `vandelorix.workout.deleted-unfinished.v1.${profileId}`;

export type WorkoutStorage = ReturnType<typeof createWorkoutStorage>;

/**
 * The engine's records on the phone. What the user did (active workout, queue, deletes) is written
 * one after another in the order in which it happened, so that a crash never keeps a later step
 * without the earlier one. A failed write is ignored: the value in memory stays.
 */
export function createWorkoutStorage(disk: Disk) {
  let turn: Promise<void> = Promise.resolve();
  /** The last write in line, while it waits: a newer copy of the same workout takes its place. */
  let waiting: { profileId: string; workout: LocalWorkout | null } | null = null;
  let changes = 0;

  function inTurn(step: () => Promise<void>): Promise<void> {
    waiting = null;
    turn = turn.then(step).catch(() => undefined); // One broken record must not stop the line.
    return turn;
  }

  async function read<T>(key: string): Promise<T | null> {
    try {
      // Once more: the next write would replace what merely could not be read this time.
      const text = await disk.get(key).catch(() => disk.get(key));
      return text === null ? null : (JSON.parse(text) as T);
    } catch {
      return null; // Unreadable counts as nothing stored.
    }
  }

  async function readList<T>(key: string): Promise<T[]> {
    const list = await read<T[]>(key);
    return Array.isArray(list) ? list : [];
  }

  async function write(key: string, text: string | null): Promise<void> {
    try {
      await (text === null ? disk.remove(key) : disk.set(key, text));
    } catch {
      // The phone's memory is full or broken; the value lasts until the app ends.
    }
  }

  const writeValue = (key: string, value: unknown) =>
    write(key, value == null ? null : JSON.stringify(value));
  const writeList = (key: string, list: unknown[]) => writeValue(key, list.length ? list : null);

  async function readQueue(profileId: string, accountId: string | null): Promise<OutboxEntry[]> {
    const [mine, coach] = await Promise.all([
      readList<OutboxEntry>(outboxKey(profileId)),
      accountId ? readList<OutboxEntry>(coachKey(accountId)) : [],
    ]);
    return [...mine, ...coach.filter(entry => entry.coachAccount === accountId)];
  }

  async function writeQueue(
    profileId: string,
    accountId: string | null,
    entries: OutboxEntry[],
    before = entries,
  ) {
    const ofCoach = (entry: OutboxEntry) => accountId !== null && entry.coachAccount === accountId;
    const mine = entries.filter(entry => !entry.coachAccount && entry.profile_id === profileId);
    const coach = entries.filter(ofCoach);
    const lists: [string, OutboxEntry[]][] = [[outboxKey(profileId), mine]];
    if (accountId) lists.push([coachKey(accountId), coach]);
    // An entry that changes its list is written to the new one first.
    if (coach.length > before.filter(ofCoach).length) lists.reverse();
    for (const [key, list] of lists) await writeList(key, list);
  }

  /** What is added is written before what it replaces goes. */
  async function writeChange(
    profileId: string,
    accountId: string | null,
    before: WorkoutQueue,
    next: WorkoutQueue,
  ) {
    const writeDeletes = () => writeList(deletesKey(profileId), next.deletes);
    const grows = next.deletes.length > before.deletes.length;
    if (grows) await writeDeletes();
    if (next.outbox !== before.outbox) {
      await writeQueue(profileId, accountId, next.outbox, before.outbox);
    }
    if (!grows && next.deletes !== before.deletes) await writeDeletes();
  }

  /** A value of one diary that no other record depends on. */
  function record<T>(prefix: string) {
    return {
      load: (profileId: string) => read<T>(prefix + profileId),
      save: (profileId: string, value: T | null) => void writeValue(prefix + profileId, value),
    };
  }
  const catalog = record<CatalogExercise[]>('vandelorix.exercises.v1.');
  const templates = record<(TemplateRecord & { account?: string })[]>('vandelorix.templates.v1.');
  const oneRms = record<Record<string, number>>('vandelorix.one-rms.v1.');
  const recordBars = record<Record<string, number>>('vandelorix.record-bars.v1.');
  const recent = record<string[]>('vandelorix.exercises.recent.v1.');
  const rest = record<RestState>('vandelorix.workout.rest.v1.');

  return {
    /** Ends when everything that the user has done so far is on the phone. */
    settled: () => turn,
    /** What is saved from now on waits for this, which is written elsewhere. */
    writeAfter: (written: Promise<void>) => void inTurn(() => written),

    async loadActive(profileId: string) {
      await turn;
      return read<LocalWorkout>(activeKey(profileId));
    },
    saveActive(profileId: string, workout: LocalWorkout | null): void {
      if (waiting?.profileId === profileId) {
        waiting.workout = workout;
        return;
      }
      const next = { profileId, workout };
      void inTurn(() => {
        if (waiting === next) waiting = null;
        return write(activeKey(profileId), next.workout && workoutText(next.workout));
      });
      waiting = next;
    },

    async loadQueue(profileId: string, accountId: string | null): Promise<OutboxEntry[]> {
      await turn;
      return readQueue(profileId, accountId);
    },
    saveQueue: (profileId: string, accountId: string | null, entries: OutboxEntry[]) =>
      inTurn(() => writeQueue(profileId, accountId, entries)),
    async loadPendingDeletes(profileId: string): Promise<string[]> {
      await turn;
      return readList<string>(deletesKey(profileId));
    },
    savePendingDeletes: (profileId: string, ids: string[]) =>
      inTurn(() => writeList(deletesKey(profileId), ids)),
    /** Call before the delete is queued: whether the user saw the workout finished. */
    noteDelete: (profileId: string, workoutId: string, isFinished: boolean) =>
      void inTurn(async () => {
        const noted = await readList<string>(unfinishedKey(profileId));
        const others = noted.filter(id => id !== workoutId);
        await writeList(unfinishedKey(profileId), isFinished ? others : [...others, workoutId]);
      }),
    /** The deleted ones that the user hasn't seen finished. */
    async loadDeletedUnfinished(profileId: string): Promise<string[]> {
      await turn;
      return readList<string>(unfinishedKey(profileId));
    },
    saveChange: (
      profileId: string,
      accountId: string | null,
      before: WorkoutQueue,
      next: WorkoutQueue,
    ) => void inTurn(() => writeChange(profileId, accountId, before, next)),
    /** Changes the queue of a diary that is not in memory. */
    changeQueue(
      profileId: string,
      accountId: string | null,
      change: (queue: WorkoutQueue) => WorkoutQueue,
    ) {
      changes += 1;
      return inTurn(async () => {
        const outbox = await readQueue(profileId, accountId);
        const before = { outbox, deletes: await readList<string>(deletesKey(profileId)) };
        await writeChange(profileId, accountId, before, change(before));
      });
    },
    /** The diaries in which something may wait for the server. */
    async waitingDiaries(): Promise<Set<string>> {
      await turn;
      const keys = await disk.keys().catch(() => []);
      const starts = [activeKey(''), outboxKey(''), deletesKey('')];
      return new Set(
        keys.flatMap(key => {
          const start = starts.find(one => key.startsWith(one));
          return start ? [key.slice(start.length)] : [];
        }),
      );
    },
    /** Rises with every `changeQueue`: whoever has read a queue before reads it again. */
    queueChanges: () => changes,

    loadCatalog: catalog.load,
    saveCatalog: catalog.save,
    /** Own sets belong to the account: whoever opens the diary next on this phone doesn't get them. */
    async loadTemplates(profileId: string, accountId: string | null) {
      const stored = await templates.load(profileId);
      if (!stored) return null;
      return stored.flatMap(({ account, ...template }): TemplateRecord[] =>
        account === undefined || account === accountId ? [template] : [],
      );
    },
    saveTemplates(profileId: string, accountId: string | null, list: TemplateRecord[]) {
      const withOwner = (template: TemplateRecord) =>
        template.is_own && accountId ? { ...template, account: accountId } : template;
      templates.save(profileId, list.map(withOwner));
    },
    loadOneRms: oneRms.load,
    saveOneRms: oneRms.save,
    loadRecordBars: recordBars.load,
    saveRecordBars: recordBars.save,
    loadRecent: recent.load,
    saveRecent: recent.save,
    async loadHistory(profileId: string) {
      await turn;
      return read<WorkoutListItem[]>(historyKey(profileId));
    },
    /** In line with the queue: what leaves the queue must stand here by then. */
    saveHistory: (profileId: string, rows: WorkoutListItem[]) =>
      void inTurn(() => writeValue(historyKey(profileId), rows)),
    /** Of a diary that is not in memory. */
    changeHistory: (profileId: string, change: (rows: WorkoutListItem[]) => WorkoutListItem[]) =>
      void inTurn(async () => {
        const rows = await read<WorkoutListItem[]>(historyKey(profileId));
        if (rows) await writeValue(historyKey(profileId), change(rows));
      }),
    loadRest: rest.load,
    saveRest: rest.save,
    loadLastProfile: () => read<RememberedProfile>(LAST_PROFILE),
    saveLastProfile: (profile: RememberedProfile | null) => void writeValue(LAST_PROFILE, profile),
  };
}

export const workoutStorage = createWorkoutStorage(phoneDisk);
