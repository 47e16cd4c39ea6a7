import { useEffect } from 'react';

import type { CardFlow } from '@/active-workout/running/useCardFlow';
import { selection } from '@/engine/watch/wearStore';

/** The watch shows the exercise that is current here, and the other way round. */
export function useWatchLink(workoutId: string, { currentId, advance }: CardFlow) {
  useEffect(() => {
    Object.assign(selection, { id: workoutId, exercise: currentId ?? '', select: advance });
    return () => void Object.assign(selection, { select: null });
  }, [workoutId, currentId, advance]);
}
