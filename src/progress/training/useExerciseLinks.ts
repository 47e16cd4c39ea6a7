import { useRouter } from 'expo-router';
import { useCallback } from 'react';

import type { HintTail } from '@/hints/HintPlate';
import { useHintSlot } from '@/hints/useHintSlot';

const HINT = 'progress.exercise';

/** Opens the exercises from a strength card, and brings the hint that teaches it: with its tail towards them. */
export function useExerciseLinks(tail: HintTail['edge'] = 'bottom') {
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
    hint: slot?.plate(HINT, { edge: tail, at: 48 }) ?? null,
  };
}
