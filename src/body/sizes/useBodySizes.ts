import { useCallback, useMemo } from 'react';

import { bodySizesStore } from '@/body/sizes/bodySizesStore';
import { useStore } from '@/foundation/store/useStore';
import type { BodySizesDay, BodySizesPatch } from '@/records/operationTypes';
import { useRefreshOnFocus } from '@/session/useRefreshOnFocus';
import { useVandelorix } from '@/session/useVandelorix';

export type BodySizesOfDiary = ReturnType<typeof useBodySizes>;

const NO_DAYS: readonly BodySizesDay[] = [];

/** Weight and girths of the selected diary, sent and loaded by themselves. */
export function useBodySizes() {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const byCoach = useVandelorix(session => session.selectedProfile?.relationship === 'coach');
  const state = useStore(bodySizesStore.store, all => (diaryId ? all[diaryId] : undefined));
  useRefreshOnFocus(useCallback(() => void (diaryId && bodySizesStore.load(diaryId)), [diaryId]));
  return useMemo(() => {
    /** An edit belongs to the diary for which it was handed out, whichever is open when it is called. */
    const ofDiary =
      <Values extends unknown[]>(edit: (diaryId: string, ...values: Values) => void) =>
      (...values: Values) => {
        if (diaryId) edit(diaryId, ...values);
      };
    return {
      /** By date, with the edits that still wait. */
      days: state?.shown.days ?? NO_DAYS,
      /** The phone's record has been read. */
      ready: state !== undefined,
      /** This phone has a list of the server's, of now or earlier. */
      known: Boolean(state?.known),
      /** So many edits the server has yet to take. */
      waiting: state?.pending['']?.length ?? 0,
      bothSides: state?.shown.bothSides ?? false,
      /** By paired point: the side that is measured; the right one where none is named. */
      sides: state?.shown.sides ?? {},
      setSide: ofDiary(bodySizesStore.setSide),
      setBothSides: ofDiary(bodySizesStore.setBothSides),
      save: ofDiary((id, date: string, patch: BodySizesPatch) =>
        bodySizesStore.save(id, date, patch, byCoach),
      ),
      remove: ofDiary(bodySizesStore.remove),
      /** Takes the last deletion of the day back. */
      restore: ofDiary(bodySizesStore.restore),
    };
  }, [diaryId, byCoach, state]);
}
