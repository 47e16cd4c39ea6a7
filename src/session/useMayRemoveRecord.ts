import { mayRemoveRecord } from '@/session/removal';
import { useVandelorix } from '@/session/useVandelorix';

/** Whether the account may remove from the open diary what `madeBy` has made there. */
export const useMayRemoveRecord = (madeBy: string | null | undefined): boolean =>
  useVandelorix(({ selectedProfile, session }) =>
    mayRemoveRecord(selectedProfile, session?.user.id, madeBy),
  );
