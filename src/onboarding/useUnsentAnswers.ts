import { useEffect } from 'react';

import { flushDraft } from '@/onboarding/flushDraftService';
import { isEmptyDraft, loadDraft } from '@/onboarding/onboardingDraftStore';
import { untilDone } from '@/onboarding/untilDoneService';
import { useVandelorix } from '@/session/useVandelorix';

/** Answers that could not be sent go out as soon as that works, not only at the next start. */
export function useUnsentAnswers(): void {
  const token = useVandelorix(session => session.token);
  const isConnected = useVandelorix(({ session, offline }) => session !== null && !offline);
  const refresh = useVandelorix(session => session.refresh);
  useEffect(() => {
    if (!token || !isConnected) return undefined;
    return untilDone(async () => {
      const draft = await loadDraft();
      if (!draft || isEmptyDraft(draft)) return true;
      if (!(await flushDraft(token))) return false;
      await refresh();
      return true;
    });
  }, [token, isConnected, refresh]);
}
