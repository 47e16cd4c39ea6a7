import { ApiError } from '@/api/errors';
import { createAthleteInviter } from '@/coach/list/adding/inviteNewAthleteService';
import type { AuthSession, Profile, ProfileInvite } from '@/records/accountRecords';

/** A server that can lose a request or its answer. */
function world() {
  const diaries: Profile[] = [];
  let trouble: 'lost request' | 'lost answer' | 'refused' | 'no invite' | null = null;
  const session = () => ({ user: { id: 'coach' }, profiles: [...diaries] }) as AuthSession;
  const fail = () => {
    throw new Error('no answer');
  };
  const make = createAthleteInviter({
    session: async () => session(),
    create: async (_, { display_name }) => {
      if (trouble === 'lost request') fail();
      if (trouble === 'refused') throw new ApiError(422, 'no');
      const diary = { id: `d${diaries.length}`, display_name, role: 'owner' } as Profile;
      diaries.push(diary);
      if (trouble === 'lost answer') fail();
      return diary;
    },
    invite: async (_, id) => (trouble === 'no invite' ? fail() : ({ code: id } as ProfileInvite)),
  });
  return {
    diaries,
    press: async (name: string, now: typeof trouble = null) => {
      trouble = now;
      return make('token', name, session()).then(
        ({ code }) => code,
        () => 'failed',
      );
    },
  };
}

test.each(['lost request', 'lost answer', 'refused', 'no invite'] as const)(
  'after "%s" a second press makes no second diary',
  async trouble => {
    const { diaries, press } = world();
    await press('Анна'); // An older diary of the same name is another athlete's.
    expect(await press('Анна', trouble)).toBe('failed');
    expect(await press('Анна')).toBe('d1');
    expect(diaries).toHaveLength(2);
    expect(await press('Борис')).toBe('d2');
  },
);
