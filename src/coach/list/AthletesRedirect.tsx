import { Redirect } from 'expo-router';

import { useIsCoach } from '@/session/useDiaries';

/** An address of old links. */
export function AthletesRedirect() {
  return <Redirect href={useIsCoach() ? '/athletes-tab' : '/more'} />;
}
