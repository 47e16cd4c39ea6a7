import type { Database } from './database';
import { NO_DIARY, NO_RECORD, NO_RIGHT, refuse } from './refusal';

export interface Member {
  profile_id: string;
  user_id: string;
  relationship: 'self' | 'coach';
  role: 'owner' | 'editor' | 'viewer';
  since: string;
}

/** Who may: every member, who may write, owners, coaches, coaches who may write, the athlete himself. */
export type Mark = 'R' | 'W' | 'O' | 'C' | 'CW' | 'me';

const allows: Record<Mark, (member: Member) => boolean> = {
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

/** Every operation on a diary passes here before it reads or writes. An unknown diary looks like a closed one. */
export function enterDiary(db: Database, profileId: string, userId: string, mark: Mark): Member {
  const member = memberOf(db, profileId, userId) ?? refuse(403, NO_DIARY);
  return allows[mark](member) ? member : refuse(403, NO_RIGHT);
}

/** A record of a closed diary looks like one that doesn't exist. */
export function enterRecord(
  db: Database,
  profileId: string | undefined,
  userId: string,
  mark: Mark,
): Member {
  const member = profileId === undefined ? undefined : memberOf(db, profileId, userId);
  if (!member) refuse(404, NO_RECORD);
  return allows[mark](member) ? member : refuse(403, NO_RIGHT);
}
