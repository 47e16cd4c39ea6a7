import { setAuthToken } from '@/api/authTokenStorage';
import { saveDraft } from '@/onboarding/onboardingDraftStore';
import { startSendingAnswers } from '@/onboarding/unsentAnswersService';
import type { Profile } from '@/records/accountRecords';
import { session } from '@/session/sessionService';

test.each([0, 2])(
  'a diary that an invitation brings after the start shows by itself, also after %i failures',
  async failures => {
    jest.useFakeTimers();
    let left = failures;
    const profiles: Partial<Profile>[] = [];
    jest.spyOn(globalThis, 'fetch').mockImplementation(async url => {
      if ((url as string).endsWith('/redeem')) {
        left -= 1;
        if (left >= 0) return Response.json({ detail: 'boom' }, { status: 500 });
        profiles.push({ id: 'katya', relationship: 'coach' });
      }
      return Response.json({ user: { id: 'anna' }, profiles, items: [] });
    });
    await setAuthToken('T');
    await saveDraft({ invite: 'I' });
    startSendingAnswers(session.store);
    await session.store.get().startSession();
    expect(session.store.get().profiles).toEqual([]);

    await jest.advanceTimersByTimeAsync(30_000);
    expect(session.store.get().profiles).toHaveLength(1);
    await session.store.get().logout();
    jest.useRealTimers();
  },
);
