import { mayRemove } from '@/session/removal';
import { useVandelorix } from '@/session/useVandelorix';

/** Whether the account may remove from the open diary what `madeBy` has made there. */
export const useMayRemove = (madeBy: string | null | undefined): boolean =>
  useVandelorix(({ selectedProfile, session }) =>
    mayRemove(selectedProfile, session?.user.id, madeBy),
  );
