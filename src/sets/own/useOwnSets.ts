import { useEffect, useMemo } from 'react';

import { newId } from '@/foundation/store/newId';
import { useStore } from '@/foundation/store/useStore';
import type { TemplatePayload, TemplateRecord } from '@/records/templateTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import type { OwnSetChange } from '@/sets/own/ownSets';
import { ownSetStore } from '@/sets/own/ownSetStore';
import type { OwnSetNotice } from '@/sets/own/ownSetStore';
import { shownSet } from '@/sets/templateRecords';

/** The selected diary's own sets; every change shows at once and is sent in the background. */
export interface OwnSets {
  changes: readonly OwnSetChange[];
  /** Makes a new own set, or overwrites the one with that id; returns the id. */
  save: (
    payload: TemplatePayload,
    catalogById: ReadonlyMap<string, CatalogExercise>,
    id?: string,
    announce?: boolean,
    note?: string | null,
  ) => string;
  rename: (record: TemplateRecord, name: string) => void;
  remove: (record: TemplateRecord) => void;
  /** Undoes a deletion. */
  restore: (id: string) => void;
  /** The last one not taken yet. */
  notice: OwnSetNotice | null;
}

const NO_CHANGES: readonly OwnSetChange[] = [];

export function useOwnSets(records: readonly TemplateRecord[] | null): OwnSets {
  const diaryId = useVandelorix(session => session.selectedProfile?.id) ?? '';
  const changes = useStore(ownSetStore.store, all => all[diaryId]?.shown ?? NO_CHANGES);
  const notice = useStore(ownSetStore.notices, ({ last }) => last);

  useEffect(() => {
    if (diaryId) void ownSetStore.load(diaryId);
  }, [diaryId]);

  useEffect(() => {
    if (diaryId && records) ownSetStore.settle(diaryId, records);
  }, [diaryId, records]);

  const operations = useMemo<Omit<OwnSets, 'changes' | 'notice'>>(
    () => ({
      save(payload, catalogById, id = newId(), announce = true, note = null) {
        const set = shownSet(id, payload, catalogById, note);
        if (diaryId) ownSetStore.save(diaryId, set, announce);
        return id;
      },
      rename(record, name) {
        const trimmed = name.trim();
        if (diaryId && trimmed) ownSetStore.save(diaryId, { ...record, name: trimmed }, false);
      },
      remove(record) {
        if (diaryId) ownSetStore.remove(diaryId, record);
      },
      restore(id) {
        if (diaryId) ownSetStore.restore(diaryId, id);
      },
    }),
    [diaryId],
  );
  return useMemo(() => ({ changes, notice, ...operations }), [changes, notice, operations]);
}
