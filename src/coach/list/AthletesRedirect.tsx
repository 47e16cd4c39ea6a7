import { Redirect } from 'expo-router';
import { useEffect } from 'react';

import { useIsCoach } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

/** Leads from an address of old links to the list of athletes. */
export function AthletesRedirect() {
  const ensureLoaded = useVandelorix(session => session.ensureLoaded);
  const isKnown = useVandelorix(session => !session.loading || session.profiles.length > 0);
  const isCoach = useIsCoach();
  useEffect(ensureLoaded, [ensureLoaded]);
  return isKnown && <Redirect href={isCoach ? '/athletes-tab' : '/more'} />;
}
