import type { MeasurementDraft } from '@/body/entry/measurementDraft';
import { createDrafts } from '@/foundation/store/draftStore';
import { createTextStorage, type TextStorage } from '@/foundation/store/textStorageService';
import { secureStore } from '@/platform/secureStore';

/** Half-typed measurements. None of the calls rejects. */
export function createManualDrafts(texts: TextStorage) {
  const draftOf = createDrafts<MeasurementDraft>(texts, 'vandelorix-manual-draft.');
  return {
    getManualDraft: async (profileId: string) => onlyTexts(await draftOf(profileId).read()),
    setManualDraft: (profileId: string, draft: MeasurementDraft) => draftOf(profileId).write(draft),
    clearManualDraft: (profileId: string) => draftOf(profileId).remove(),
  };
}

/** A broken value is none. */
function onlyTexts(stored: MeasurementDraft | null): MeasurementDraft {
  const isText = (entry: [string, unknown]) => typeof entry[1] === 'string';
  return Object.fromEntries(Object.entries(stored ?? {}).filter(isText));
}

export const { getManualDraft, setManualDraft, clearManualDraft } = createManualDrafts(
  createTextStorage(secureStore),
);
