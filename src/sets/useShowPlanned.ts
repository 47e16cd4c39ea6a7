import { useRouter } from 'expo-router';

import { useVandelorix } from '@/session/useVandelorix';

/** From a plan just saved to the calendar of its diary, where its day is open. */
export function useShowPlanned(): (day: string) => void {
  const router = useRouter();
  const isAthletes = useVandelorix(
    ({ selectedProfile }) => selectedProfile?.relationship === 'coach',
  );
  return day =>
    router.dismissTo({ pathname: isAthletes ? '/athlete-plan' : '/plan', params: { day } });
}
