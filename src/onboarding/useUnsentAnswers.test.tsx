import { act, renderHook } from '@testing-library/react-native';

import { setAuthToken } from '@/api/authToken';
import { saveDraft } from '@/onboarding/onboardingDraftStore';
import { useUnsentAnswers } from '@/onboarding/useUnsentAnswers';
import type { Profile } from '@/records/accountRecords';
import { session } from '@/session/sessionService';
import { SessionStore } from '@/session/useVandelorix';

test('a diary that an invitation brings after the start shows by itself', async () => {
  const profiles: Partial<Profile>[] = [];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async url => {
    if ((url as string).endsWith('/redeem')) profiles.push({ id: 'katya', relationship: 'coach' });
    return Response.json({ user: { id: 'anna' }, profiles, items: [] });
  });
  await setAuthToken('T');
  await saveDraft({ invite: 'I' });
  await session.store.get().startSession();
  expect(session.store.get().profiles).toEqual([]);

  const shown = new Promise<void>(resolve => {
    session.store.subscribe(now => now.profiles.length > 0 && resolve());
  });
  await renderHook(useUnsentAnswers, {
    wrapper: ({ children }) => <SessionStore value={session.store}>{children}</SessionStore>,
  });
  await act(() => shown);
});
