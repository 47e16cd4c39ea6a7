import type { Profile } from '@/records/accountRecords';

/** Whose diary it is. The server may list the account's own diary with another relationship. */
export function isOwnProfile(profile: Profile, userId?: string | null): boolean {
  return profile.relationship === 'self' || (!!userId && profile.subject_user_id === userId);
}

/** An owner may go only when the diary has its athlete; else nobody would own it. */
export function canLeave(profile: Profile, userId: string): boolean {
  if (isOwnProfile(profile, userId)) return false;
  return profile.role !== 'owner' || Boolean(profile.subject_user_id);
}
