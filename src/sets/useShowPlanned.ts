import { useRouter } from 'expo-router';

import { AFTER_SAVING_MS, pauseTouches } from '@/foundation/touchPauseStore';
import { useVandelorix } from '@/session/useVandelorix';

/** Gives a function that leads from a saved plan to its day in the calendar of its diary. */
export function useShowPlanned(): (day: string) => void {
  const router = useRouter();
  const isAthletes = useVandelorix(
    ({ selectedProfile }) => selectedProfile?.relationship === 'coach',
  );
  return day => {
    pauseTouches(AFTER_SAVING_MS);
    router.dismissTo({ pathname: isAthletes ? '/athlete-plan' : '/plan', params: { day } });
  };
}
