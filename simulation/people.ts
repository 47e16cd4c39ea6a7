import type { Profile } from '@/records/accountRecords';

const profile = (id: string, relationship: Profile['relationship']): Profile => ({
  id,
  display_name: id,
  relationship,
  role: 'owner',
  subject_user_id: null,
  archived_at: null,
});

/** The last one belongs to somebody else who signs in on the same phone. */
export const DIARIES = [
  profile('own', 'self'),
  profile('athlete', 'coach'),
  profile('other athlete', 'coach'),
  profile('guest', 'self'),
] as const;
/** The athlete himself signs in on his coach's phone. */
export const PUPIL_DIARY = profile('athlete', 'self');
/** Another coach of the same athlete. */
export const PUPIL_DIARY_FOR_COLLEAGUE = profile('athlete', 'coach');

/** Who has signed in when a diary is opened. */
export function accountOfDiary(diary: Profile): string {
  if (diary === PUPIL_DIARY) return 'pupil';
  if (diary === PUPIL_DIARY_FOR_COLLEAGUE) return 'colleague';
  return diary.id === 'guest' ? 'guest' : 'user';
}

export const DIARIES_OF: Record<string, Profile[]> = {
  user: DIARIES.filter(diary => accountOfDiary(diary) === 'user'),
  guest: DIARIES.filter(diary => accountOfDiary(diary) === 'guest'),
  pupil: [PUPIL_DIARY],
  colleague: [PUPIL_DIARY_FOR_COLLEAGUE],
};
