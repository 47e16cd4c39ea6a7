import { useCallback, useMemo, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { toggled } from '@/foundation/toggled';
import { ignoreSecondTap } from '@/foundation/touchPauseStore';

/** The picked exercises in the order of picking, whatever the list shows at the moment. */
export function usePickedExercises(onlyOne: boolean) {
  const catalogById = useWorkout(store => store.catalogById);
  const [picked, setPicked] = useState<readonly string[]>([]);
  const ids = useMemo(
    () => picked.filter(id => !catalogById.get(id)?.is_archived),
    [picked, catalogById],
  );

  const toggle = useCallback(
    (id: string) => {
      // An accidental second tap would undo the choice, so touches are ignored for a moment.
      ignoreSecondTap();
      setPicked(now => (onlyOne && !now.includes(id) ? [id] : toggled(now, id)));
    },
    [onlyOne],
  );
  const add = (id: string) => setPicked(now => (onlyOne ? [id] : [...new Set([...now, id])]));
  const remove = (id: string) => setPicked(now => now.filter(it => it !== id));

  return { ids, toggle, add, remove };
}
