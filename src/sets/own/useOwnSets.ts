import { useEffect, useMemo } from 'react';

import { useWorkoutStore } from '@/engine/useWorkout';
import { newId } from '@/foundation/store/newId';
import { useStore } from '@/foundation/store/useStore';
import type { TemplatePayload, TemplateRecord } from '@/records/templateTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { type OwnSetChange, templatesStorageKey } from '@/sets/own/ownTemplates';
import { type OwnSetNotice, ownTemplateStore } from '@/sets/own/ownTemplateStore';
import { shownSet } from '@/sets/templateRecords';

/** The account's own templates; every change shows at once and is sent in the background. */
export interface OwnTemplates {
  changes: readonly OwnSetChange[];
  /** Makes a new own template, or overwrites the one with that id; returns the id. */
  save: (
    payload: TemplatePayload,
    catalogById: ReadonlyMap<string, CatalogExercise>,
    id?: string,
    announce?: boolean,
    note?: string | null,
  ) => string;
  rename: (record: TemplateRecord, name: string) => void;
  remove: (record: TemplateRecord) => void;
  /** Undoes a deletion, in the diary in which it was made. */
  restore: (id: string, diary?: string) => void;
  /** The newest notice that no screen has shown yet. */
  notice: OwnSetNotice | null;
}

/** The key under which the account's own templates are kept; empty until a diary is known. */
export const useTemplatesStorageKey = (): string =>
  useVandelorix(({ session, selectedProfile }) => templatesStorageKey(session, selectedProfile));

const NO_CHANGES: readonly OwnSetChange[] = [];

export function useOwnSets(records: readonly TemplateRecord[] | null): OwnTemplates {
  const diaryId = useTemplatesStorageKey();
  const changes = useStore(ownTemplateStore.store, all => all[diaryId]?.shown ?? NO_CHANGES);
  const notice = useStore(ownTemplateStore.notices, ({ last }) => last);

  useEffect(() => {
    if (diaryId) void ownTemplateStore.load(diaryId);
  }, [diaryId]);

  const workouts = useWorkoutStore();
  useEffect(() => {
    if (!diaryId || !records) return undefined;
    let known = workouts.get().templatesAskedAt;
    ownTemplateStore.settle(diaryId, records, known);
    // Listens by itself, because an equal list that was asked for anew needn't redraw anything.
    return workouts.subscribe(({ templatesAskedAt }) => {
      if (templatesAskedAt === known) return;
      known = templatesAskedAt;
      ownTemplateStore.settle(diaryId, records, known);
    });
  }, [diaryId, records, workouts]);

  const operations = useMemo<Omit<OwnTemplates, 'changes' | 'notice'>>(
    () => ({
      save(payload, catalogById, id = newId(), announce = true, note = null) {
        const set = shownSet(id, payload, catalogById, note);
        const base = workouts.get().templates?.find(record => record.id === id) ?? null;
        if (diaryId) ownTemplateStore.save(diaryId, set, base, announce);
        return id;
      },
      rename(record, name) {
        const trimmed = name.trim();
        if (diaryId && trimmed) {
          ownTemplateStore.save(diaryId, { ...record, name: trimmed }, record);
        }
      },
      remove(record) {
        if (diaryId) ownTemplateStore.remove(diaryId, record);
      },
      restore(id, diary = diaryId) {
        if (diary) ownTemplateStore.restore(diary, id);
      },
    }),
    [diaryId, workouts],
  );
  return useMemo(() => ({ changes, notice, ...operations }), [changes, notice, operations]);
}
