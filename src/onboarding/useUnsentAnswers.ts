import { useEffect } from 'react';

import { flushDraft } from '@/onboarding/flushDraftService';
import { isEmptyDraft, loadDraft } from '@/onboarding/onboardingDraftStore';
import { onForeground } from '@/platform/appState';
import { useVandelorix } from '@/session/useVandelorix';

/** Answers that found no connection go out as soon as there is one, not only at the next start. */
export function useUnsentAnswers(): void {
  const token = useVandelorix(session => session.token);
  const isConnected = useVandelorix(({ session, offline }) => session !== null && !offline);
  const refresh = useVandelorix(session => session.refresh);
  useEffect(() => {
    if (!token || !isConnected) return undefined;
    const send = async () => {
      const draft = await loadDraft();
      if (draft && !isEmptyDraft(draft) && (await flushDraft(token))) await refresh();
    };
    void send();
    return onForeground(() => void send());
  }, [token, isConnected, refresh]);
}
