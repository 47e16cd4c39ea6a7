import { apiClient } from '@/api/client';
import { createProfileInvite } from '@/coach/invites/inviteService';
import { awaitingAthlete } from '@/coach/list/awaitingAthlete';
import { asApiError } from '@/foundation/store/failures';
import type { AuthSession, Profile, ProfileInvite } from '@/records/accountRecords';

interface NewAthleteTools {
  create: (token: string, body: { display_name: string }) => Promise<Profile>;
  invite: (
    token: string,
    profileId: string,
    relationship: 'self',
    role: 'owner',
  ) => Promise<ProfileInvite>;
  session: (token: string) => Promise<AuthSession>;
}

/** A diary that was asked for and has no invitation yet. */
interface Begun {
  account: string;
  name: string;
  /** Absent: the server has not said whether it exists. */
  id?: string;
  /** Diaries that were there before it. */
  known: ReadonlySet<string>;
}

/** Creates an athlete's diary and its invitation; a second try goes on where the first one failed. */
export function createAthleteInviter({ create, invite, session }: NewAthleteTools) {
  let begun: Begun | null = null;

  return async function inviteNewAthlete(
    token: string,
    name: string,
    before: AuthSession,
  ): Promise<ProfileInvite> {
    const account = before.user.id;
    if (begun?.account !== account || begun.name !== name) {
      begun = { account, name, known: new Set(before.profiles.map(({ id }) => id)) };
    } else if (!begun.id) {
      begun.id = newDiary((await session(token)).profiles, begun)?.id;
    }
    const mine = begun;
    try {
      mine.id ??= (await create(token, { display_name: name })).id;
    } catch (failure) {
      // The server has refused, so there is no diary.
      if (asApiError(failure) && begun === mine) begun = null;
      throw failure;
    }
    const invitation = await invite(token, mine.id, 'self', 'owner');
    if (begun === mine) begun = null;
    return invitation;
  };
}

function newDiary(profiles: readonly Profile[], { name, known }: Begun): Profile | undefined {
  return profiles.find(
    profile =>
      profile.display_name === name &&
      !known.has(profile.id) &&
      !profile.archived_at &&
      awaitingAthlete(profile),
  );
}

export const inviteNewAthlete = createAthleteInviter({
  create: apiClient.createProfile,
  invite: createProfileInvite,
  session: apiClient.session,
});
