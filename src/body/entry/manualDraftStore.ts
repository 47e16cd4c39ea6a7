import type { MeasurementDraft } from '@/body/entry/measurementDraft';
import { createKeptTexts, type KeptTexts } from '@/foundation/store/keptTextsStore';
import { secureStore } from '@/platform/secureStore';

const keyOf = (profileId: string) => `vandelorix-manual-draft.${profileId}`;

/** Half-typed measurements, one for each diary. None of the calls fails. */
export function createManualDrafts(texts: KeptTexts) {
  let writes: Promise<void> = Promise.resolve();
  const write = (profileId: string, text: string | null) =>
    (writes = writes.then(() => texts.write(keyOf(profileId), text)));

  return {
    getManualDraft: async (profileId: string) => {
      await writes;
      return parseDraft(await texts.read(keyOf(profileId)));
    },
    setManualDraft: (profileId: string, draft: MeasurementDraft) =>
      write(profileId, JSON.stringify(draft)),
    clearManualDraft: (profileId: string) => write(profileId, null),
  };
}

function parseDraft(text: string | null): MeasurementDraft {
  try {
    const stored: unknown = JSON.parse(text ?? '{}');
    if (typeof stored !== 'object' || stored === null || Array.isArray(stored)) return {};
    const isText = (entry: [string, unknown]): entry is [string, string] =>
      typeof entry[1] === 'string';
    return Object.fromEntries(Object.entries(stored).filter(isText));
  } catch {
    return {}; // A broken draft is none.
  }
}

export const { getManualDraft, setManualDraft, clearManualDraft } = createManualDrafts(
  createKeptTexts(secureStore),
);
