import { mayRemoveRecord } from '@/session/removal';

import type { Database } from './database';
import { NO_DIARY, NO_RECORD, NO_RIGHT, refuse } from './refusal';

export interface Member {
  profile_id: string;
  user_id: string;
  relationship: 'self' | 'coach';
  role: 'owner' | 'editor' | 'viewer';
  since: string;
}

/**
 * Who may call an operation. R: all members, W: members who may write, O: owners, C: coaches, CW:
 * coaches who may write, me: the athlete.
 */
export type Permission = 'R' | 'W' | 'O' | 'C' | 'CW' | 'me';

const allows: Record<Permission, (member: Member) => boolean> = {
  R: () => true,
  W: member => member.role !== 'viewer',
  O: member => member.role === 'owner',
  C: member => member.relationship === 'coach',
  CW: member => member.relationship === 'coach' && member.role !== 'viewer',
  me: member => member.relationship === 'self' && member.role === 'owner',
};

export function memberOf(db: Database, profileId: string, userId: string): Member | undefined {
  return db.one<Member>(
    'SELECT profile_id, user_id, relationship, role, since FROM members WHERE profile_id = ? AND user_id = ?',
    profileId,
    userId,
  );
}

/**
 * Every operation on a diary passes here before it reads or writes. A diary that doesn't exist is
 * refused like one without access, so that nobody can find out which ids exist.
 */
export function checkDiaryAccess(
  db: Database,
  profileId: string,
  userId: string,
  permission: Permission,
): Member {
  const member = memberOf(db, profileId, userId) ?? refuse(403, NO_DIARY);
  return allows[permission](member) ? member : refuse(403, NO_RIGHT);
}

/**
 * A record in a diary without access is answered like a missing one, so that nobody can find out which
 * ids exist.
 */
export function checkRecordAccess(
  db: Database,
  profileId: string | undefined,
  userId: string,
  permission: Permission,
): Member {
  const member = profileId === undefined ? undefined : memberOf(db, profileId, userId);
  if (!member) refuse(404, NO_RECORD);
  return allows[permission](member) ? member : refuse(403, NO_RIGHT);
}

/** The app asks the same question before it offers the removal. */
export function canRemoveRecord(db: Database, member: Member, madeBy: string | null): boolean {
  const subject = db.one<{ subject_user_id: string | null }>(
    'SELECT subject_user_id FROM profiles WHERE id = ?',
    member.profile_id,
  );
  const diary = { ...member, subject_user_id: subject?.subject_user_id ?? null };
  return mayRemoveRecord(diary, member.user_id, madeBy);
}
