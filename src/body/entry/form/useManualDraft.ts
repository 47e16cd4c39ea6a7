import { useEffect, useState } from 'react';

import { getManualDraft, setManualDraft } from '@/body/entry/manualDraftStore';
import { draftInUnits, type MeasurementDraft, draftOrEmpty } from '@/body/entry/measurementDraft';
import { useUnits } from '@/foundation/settings/useAppSettings';

/** A diary's unsaved measurement in the shown units; null until it is read. Every change is stored at once. */
export function useManualDraft(diaryId: string | null) {
  const units = useUnits();
  const [read, setRead] = useState<{ of: string; draft: MeasurementDraft } | null>(null);
  const of = `${diaryId} ${units}`;

  useEffect(() => {
    if (!diaryId) return undefined;
    let left = false;
    void getManualDraft(diaryId).then(stored => {
      if (!left) setRead({ of, draft: draftInUnits(draftOrEmpty(stored), units) });
    });
    return () => {
      left = true;
    };
  }, [diaryId, units, of]);

  const draft = read?.of === of ? read.draft : null;
  function change(next: MeasurementDraft) {
    if (!diaryId || !draft) return;
    setRead({ of, draft: next });
    void setManualDraft(diaryId, next);
  }
  return { draft, change };
}
