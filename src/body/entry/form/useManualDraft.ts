import { getManualDraft, setManualDraft } from '@/body/entry/manualDraftStore';
import { draftInUnits, type MeasurementDraft, draftOrEmpty } from '@/body/entry/measurementDraft';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { useStoredDraft } from '@/foundation/store/useStoredDraft';

/** A diary's unsaved measurement in the shown units; null until it is read. Every change is stored at once. */
export function useManualDraft(diaryId: string | null) {
  const units = useUnits();
  const of = `${diaryId} ${units}`;
  const [read, setRead] = useStoredDraft({
    key: diaryId && of,
    begin: { of: '', draft: {} as MeasurementDraft },
    read: () => getManualDraft(diaryId ?? ''),
    restore(stored, _, isAgain) {
      const kept = isAgain ? stored : draftOrEmpty(stored);
      return { of, draft: draftInUnits(kept, units) };
    },
  });

  const draft = read.of === of ? read.draft : null;
  function change(next: MeasurementDraft) {
    if (!diaryId || !draft) return;
    setRead({ of, draft: next });
    void setManualDraft(diaryId, next);
  }
  return { draft, change };
}
