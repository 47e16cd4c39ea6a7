import { useVandelorix } from '@/session/useVandelorix';
import { placeOfSets } from '@/sets/own/ownTemplates';

/** With which diary the account's own sets are kept; empty until one is known. */
export function useSetsPlace(): string {
  const session = useVandelorix(({ session: held }) => held);
  const open = useVandelorix(({ selectedProfile }) => selectedProfile);
  return placeOfSets(session, open);
}
