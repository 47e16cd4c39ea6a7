import type { KnownInvite } from '@/onboarding/inviteKindStore';

/** Adds what the invitation will do to the lead of a form for somebody who has an account. */
export function withPromise(lead: string, invite: string, kind: KnownInvite | null): string {
  if (!invite || kind === 'over') return lead;
  return kind === 'athlete'
    ? `${lead} Приглашение сработает, если у вас ещё нет дневника.`
    : `${lead} Приглашение сработает после входа.`;
}
