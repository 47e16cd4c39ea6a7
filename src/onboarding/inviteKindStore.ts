import { apiClient } from '@/api/client';
import { type InviteKind, isUnknownCode } from '@/coach/invites/invites';
import { createStore } from '@/foundation/store/store';

/** Whom an invitation is for, or that its code no longer opens anything. */
export type InviteKindOrExpired = InviteKind | 'over';

/** By code; absent until the server has told. */
export const inviteKinds = createStore<Readonly<Record<string, InviteKindOrExpired>>>({});

/** Never fails: without an answer the pages speak of an invitation only. */
export async function askInviteKind(code: string): Promise<void> {
  if (code in inviteKinds.get()) return;
  const kind = await apiClient.lookAtInvite(code).then(
    ({ relationship }): InviteKindOrExpired => (relationship === 'coach' ? 'coach' : 'athlete'),
    (failure: unknown) => (isUnknownCode(failure) ? 'over' : null),
  );
  if (kind) inviteKinds.set(all => ({ ...all, [code]: kind }));
}
