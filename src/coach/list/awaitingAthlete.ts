import type { Profile } from '@/records/accountRecords';

/** The coach has created the diary, and no athlete has joined it yet. */
export function awaitingAthlete({ role, subject_user_id }: Profile): boolean {
  return role === 'owner' && !subject_user_id;
}
