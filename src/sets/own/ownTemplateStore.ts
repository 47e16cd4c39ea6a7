import {
  deleteOwnTemplateTemplatesTemplateIdDelete,
  putOwnTemplateTemplatesTemplateIdPut,
} from '@/api/operations';
import { createDiaryStore, type StorePhone } from '@/foundation/store/diaryStore';
import { asApiError, refusedOwnTemplate } from '@/foundation/store/failures';
import { createStore } from '@/foundation/store/store';
import type { TemplatePayload, TemplateRecord } from '@/records/templateTypes';
import { diaryOfSets, readChanges, unsettled } from '@/sets/own/ownTemplates';
import type { OwnSetChange } from '@/sets/own/ownTemplates';
import { payloadOf } from '@/sets/templateRecords';

/** Told once, by the screen that shows the library next. */
export interface OwnSetNotice {
  kind: 'saved' | 'deleted';
  /** Another diary may be open by the time the notice is read. */
  diaryId: string;
  id: string;
  name: string;
  /** Rises with every notice. */
  key: number;
}

interface OwnSetServer {
  put: (diaryId: string, id: string, body: TemplatePayload) => Promise<TemplateRecord>;
  remove: (diaryId: string, id: string) => Promise<unknown>;
}

const appServer: OwnSetServer = {
  put: (profile_id, id, body) => putOwnTemplateTemplatesTemplateIdPut(id, body, { profile_id }),
  remove: (profile_id, id) => deleteOwnTemplateTemplatesTemplateIdDelete(id, { profile_id }),
};

/**
 * A template that the server no longer has counts as deleted: the answer to an earlier deletion was
 * lost.
 */
function unlessGone(failure: unknown) {
  const refusal = asApiError(failure);
  if (refusal?.status !== 404 || !refusedOwnTemplate(refusal)) throw failure;
}

const withChange = (changes: readonly OwnSetChange[], change: OwnSetChange): OwnSetChange[] => [
  ...changes.filter(({ id }) => id !== change.id),
  change,
];

/** Changes of own templates, by the diary with which they are kept, laid over the server's list until it shows them. */
export function createOwnTemplateStore(server = appServer, phone: StorePhone = {}) {
  const { now = Date.now } = phone;
  const diaries = createDiaryStore<readonly OwnSetChange[], OwnSetChange>(
    {
      key: 'vandelorix.own-sets.v1.',
      empty: [],
      apply: withChange,
      send: async (place, change) => {
        const { id } = change;
        const diary = diaryOfSets(place);
        const set = change.set && (await server.put(diary, id, payloadOf(change.set)));
        if (!set) await server.remove(diary, id).catch(unlessGone);
        return changes => withChange(changes, { ...change, set, pending: false });
      },
      refused: refusedOwnTemplate,
      read: stored => {
        const changes = readChanges(stored);
        const pending = changes.filter(change => change.pending);
        return {
          known: changes.filter(change => !change.pending),
          pending: Object.fromEntries(pending.map(change => [change.id, change])),
        };
      },
      write: ({ shown }) => shown,
    },
    phone,
  );

  const notices = createStore<{ last: OwnSetNotice | null }>({ last: null });
  let raised = 0;
  const announce = (kind: OwnSetNotice['kind'], diaryId: string, { id, name }: TemplateRecord) => {
    raised += 1;
    notices.set({ last: { kind, diaryId, id, name, key: raised } });
  };
  /** By id. A deletion is forgotten once the server shows it, but can still be undone. */
  const deleted = new Map<string, TemplateRecord>();

  const write = (diaryId: string, id: string, change: Pick<OwnSetChange, 'set' | 'previous'>) =>
    diaries.change(diaryId, id, { id, ...change, pending: true, at: now() });

  return {
    store: diaries.store,
    notices,
    load: diaries.load,

    save(diaryId: string, set: TemplateRecord, tell: boolean) {
      write(diaryId, set.id, { set });
      if (tell) announce('saved', diaryId, set);
    },

    remove(diaryId: string, record: TemplateRecord) {
      deleted.set(record.id, record);
      write(diaryId, record.id, { set: null, previous: record });
      announce('deleted', diaryId, record);
    },

    restore(diaryId: string, id: string) {
      const changes = diaries.store.get()[diaryId]?.shown;
      const set = changes?.find(change => change.id === id)?.previous ?? deleted.get(id);
      if (set) write(diaryId, id, { set });
      deleted.delete(id);
    },

    /** Forgets the changes that the server's list shows by now. */
    settle(diaryId: string, records: readonly TemplateRecord[]) {
      diaries.accept(diaryId, changes => {
        const kept = unsettled(records, changes, now());
        return kept.length === changes.length ? changes : kept;
      });
    },

    takeNotice(): OwnSetNotice | null {
      const { last } = notices.get();
      if (last) notices.set({ last: null });
      return last;
    },
  };
}

export const ownTemplateStore = createOwnTemplateStore();

/** Gives the last notice, and null from then on. */
export const takeOwnSetNotice = (): OwnSetNotice | null => ownTemplateStore.takeNotice();
