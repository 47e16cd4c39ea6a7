import type { MeasurementDraft } from '@/body/entry/measurementDraft';
import { createKeptTexts, type KeptTexts, secureSlots } from '@/foundation/store/keptTextsStore';
import { secureStore } from '@/platform/secureStore';

const keyOf = (profileId: string) => `vandelorix-manual-draft.${profileId}`;

interface ManualDrafts {
  getManualDraft: (profileId: string) => Promise<MeasurementDraft>;
  setManualDraft: (profileId: string, draft: MeasurementDraft) => Promise<void>;
  clearManualDraft: (profileId: string) => Promise<void>;
}

/** Half-typed measurements, one for each diary. None of the calls fails. */
export function createManualDrafts(texts: KeptTexts): ManualDrafts {
  let writes: Promise<void> = Promise.resolve();
  const write = (profileId: string, text: string | null) =>
    (writes = writes.then(() => texts.write(keyOf(profileId), text)));

  return {
    async getManualDraft(profileId) {
      await writes;
      return parseDraft(await texts.read(keyOf(profileId)));
    },
    setManualDraft: (profileId, draft) => write(profileId, JSON.stringify(draft)),
    clearManualDraft: profileId => write(profileId, null),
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
  createKeptTexts(secureSlots(secureStore)),
);
