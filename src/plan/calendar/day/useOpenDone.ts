import { useCallback, useContext, useEffect } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { useStore } from '@/foundation/store/useStore';
import { useOpening } from '@/workout-ui/useOpening';

const NOT_OPENED = 'Нет связи — не удалось открыть тренировку';

/** Opens the summary of a finished workout; `tell` says why that failed. */
export function useOpenDone(tell: (failure: string) => void) {
  const store = useContext(WorkoutContext);
  const { opened, error, run } = useOpening();
  const openingId = useStore(opened, now => now.id);

  const show = useCallback(
    async (id: string) => {
      await store?.get().showFinished(id);
      // The summary shows the workout that was loaded last, so this must be the one that was asked
      // for.
      if (store?.get().lastFinished?.id !== id) throw new Error('Another workout is shown');
    },
    [store],
  );
  useEffect(() => {
    if (error) tell(NOT_OPENED);
  }, [error, tell]);

  const open = useCallback(
    (id: string) => {
      tell('');
      run(id, show, '/workout-summary');
    },
    [tell, run, show],
  );
  return { openingId, open };
}
