import { useRouter } from 'expo-router';
import { useCallback } from 'react';

import { useHintSlot } from '@/hints/useHintSlot';

const HINT = 'progress.exercise';

/**
 * Gives the function that opens the exercises from a strength card, and the hint that teaches this.
 */
export function useExerciseLinks() {
  const router = useRouter();
  const slot = useHintSlot();
  const target = slot?.target;

  const openExercise = useCallback(
    (id: string) => {
      target?.(HINT);
      router.navigate({ pathname: '/exercise', params: { id, from: 'progress' } });
    },
    [router, target],
  );
  const openList = useCallback(() => {
    target?.(HINT);
    router.navigate({ pathname: '/exercise', params: { from: 'progress' } });
  }, [router, target]);

  return {
    openExercise,
    openList,
    hint: slot?.plate(HINT, { edge: 'bottom', at: 48 }) ?? null,
  };
}
