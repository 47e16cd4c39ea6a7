import type { InviteKindOrExpired } from '@/onboarding/inviteKindStore';

/** Adds what the invitation will do to the lead of a form for somebody who has an account. */
export function withInviteNote(
  lead: string,
  invite: string,
  kind: InviteKindOrExpired | null,
): string {
  if (!invite || kind === 'over') return lead;
  return kind === 'athlete'
    ? `${lead} Приглашение сработает, если у вас ещё нет дневника.`
    : `${lead} Приглашение сработает после входа.`;
}
