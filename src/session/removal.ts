import type { Profile } from '@/records/accountRecords';

type Diary = Pick<Profile, 'relationship' | 'role' | 'subject_user_id'>;

/** The athlete's, and until the athlete joins, its maker's. */
const isOwner = ({ relationship, role, subject_user_id }: Diary): boolean =>
  relationship === 'self' || (role === 'owner' && !subject_user_id);

/**
 * Whoever a diary belongs to may remove anything in it; others what they made, and what nobody is
 * named for.
 */
export const mayRemoveRecord = (
  diary: Diary | null,
  account: string | undefined,
  madeBy: string | null | undefined,
): boolean => !madeBy || madeBy === account || (diary !== null && isOwner(diary));
