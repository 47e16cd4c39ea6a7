import { useFocusEffect } from 'expo-router';
import { useCallback, useMemo } from 'react';

import { bodySizesStore, type MeasuredSide } from '@/body/sizes/bodySizesStore';
import { useStore } from '@/foundation/store/useStore';
import { onForeground } from '@/platform/appState';
import type { BodySizesDay, BodySizesPatch } from '@/records/operationTypes';
import { useVandelorix } from '@/session/useVandelorix';

/**
 * These functions belong to the diary for which they were handed out, whichever is open when they
 * are called.
 */
interface Edits {
  setSide: (point: string, side: MeasuredSide) => void;
  setBothSides: (both: boolean) => void;
  save: (date: string, patch: BodySizesPatch) => void;
  remove: (date: string) => void;
  /** Takes the last deletion of the day back. */
  restore: (date: string) => void;
}

export interface BodySizesOfDiary extends Edits {
  /** By date, with the edits that still wait. */
  days: readonly BodySizesDay[];
  /** The phone's record has been read. */
  ready: boolean;
  /** This phone has a list of the server's, of now or earlier. */
  known: boolean;
  /** So many edits the server has yet to take. */
  waiting: number;
  bothSides: boolean;
  /** By paired point: the side that is measured; the right one where none is named. */
  sides: Readonly<Record<string, MeasuredSide>>;
}

const NO_DAYS: readonly BodySizesDay[] = [];
const NO_SIDES = {};

/** Weight and girths of the selected diary. */
export function useBodySizes(): BodySizesOfDiary {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const byCoach = useVandelorix(session => session.selectedProfile?.relationship === 'coach');
  const offline = useVandelorix(session => session.offline);
  const state = useStore(bodySizesStore.store, all => (diaryId ? all[diaryId] : undefined));

  useFocusEffect(
    useCallback(
      () => {
        if (!diaryId) return undefined;
        const load = () => void bodySizesStore.load(diaryId);
        load();
        return onForeground(load);
      },
      // oxlint-disable-next-line react/exhaustive-deps -- what waits goes out when the connection is back
      [diaryId, offline],
    ),
  );

  const edits = useMemo(() => (diaryId ? editsOf(diaryId, byCoach) : NO_EDITS), [diaryId, byCoach]);
  return useMemo(
    () => ({
      ...edits,
      days: state?.shown.days ?? NO_DAYS,
      ready: state !== undefined,
      known: Boolean(state?.known),
      waiting: state?.pending['']?.length ?? 0,
      bothSides: state?.shown.bothSides ?? false,
      sides: state?.shown.sides ?? NO_SIDES,
    }),
    [edits, state],
  );
}

const ignore = () => {};
const NO_EDITS = {
  setSide: ignore,
  setBothSides: ignore,
  save: ignore,
  remove: ignore,
  restore: ignore,
};

function editsOf(diaryId: string, byCoach: boolean): Edits {
  const store = bodySizesStore;
  return {
    setSide: (point, side) => store.setSide(diaryId, point, side),
    setBothSides: both => store.setBothSides(diaryId, both),
    save: (date, patch) => store.save(diaryId, date, patch, byCoach),
    remove: date => store.remove(diaryId, date),
    restore: date => store.restore(diaryId, date),
  };
}
