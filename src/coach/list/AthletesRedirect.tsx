import { Redirect } from 'expo-router';

import { useIsCoach } from '@/session/useDiaries';
import { useAutoLoadSession, useVandelorix } from '@/session/useVandelorix';

/** Leads from an address of old links to the list of athletes. */
export function AthletesRedirect() {
  useAutoLoadSession();
  const isKnown = useVandelorix(session => !session.loading || session.profiles.length > 0);
  const isCoach = useIsCoach();
  return isKnown && <Redirect href={isCoach ? '/athletes-tab' : '/more'} />;
}
