import { useRouter } from 'expo-router';

import { AFTER_SAVING_MS, ignoreSecondTap } from '@/foundation/touchPauseStore';
import { useIsOwnDiary } from '@/session/useDiaries';

/** Gives a function that leads from a saved plan to its day in the calendar of its diary. */
export function useOpenPlannedDay(): (day: string) => void {
  const router = useRouter();
  const isOwn = useIsOwnDiary();
  return day => {
    ignoreSecondTap(AFTER_SAVING_MS);
    router.dismissTo({ pathname: isOwn ? '/plan' : '/athlete-plan', params: { day } });
  };
}
