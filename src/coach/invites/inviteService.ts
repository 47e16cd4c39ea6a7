import { apiClient } from '@/api/client';
import type { ProfileInvite } from '@/records/accountRecords';

/** "self" with "owner" hands a diary to its athlete; "coach" with "editor" lets a coach in. */
export async function createProfileInvite(
  token: string,
  profileId: string,
  relationship: 'self' | 'coach',
  role: 'owner' | 'editor',
): Promise<ProfileInvite> {
  const invite = await apiClient.createProfileInvite(token, profileId, relationship, role);
  if (!invite?.code) throw new Error('The answer has no code');
  return invite;
}

export const { redeemInvite } = apiClient;
