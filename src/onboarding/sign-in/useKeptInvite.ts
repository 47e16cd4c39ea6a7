import { useEffect, useState } from 'react';

import { loadDraft, undeclinedInvite } from '@/onboarding/onboardingDraftStore';

/** The invitation that was opened here and waits for whoever signs in next; empty until the phone has told. */
export function useKeptInvite(): string {
  const [kept, setKept] = useState('');
  useEffect(
    () => void loadDraft().then(draft => setKept(draft?.account ? '' : undeclinedInvite(draft))),
    [],
  );
  return kept;
}
