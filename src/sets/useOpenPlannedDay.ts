import { useRouter } from 'expo-router';

import { AFTER_SAVING_MS, ignoreSecondTap } from '@/foundation/touchPauseStore';
import { useVandelorix } from '@/session/useVandelorix';

/** Gives a function that leads from a saved plan to its day in the calendar of its diary. */
export function useOpenPlannedDay(): (day: string) => void {
  const router = useRouter();
  const isAthletes = useVandelorix(
    ({ selectedProfile }) => selectedProfile?.relationship === 'coach',
  );
  return day => {
    ignoreSecondTap(AFTER_SAVING_MS);
    router.dismissTo({ pathname: isAthletes ? '/athlete-plan' : '/plan', params: { day } });
  };
}
