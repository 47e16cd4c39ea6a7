import { useState } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { useWorkoutActions } from '@/plan/calendar/actions/useWorkoutActions';
import { useWorkoutCopies } from '@/plan/calendar/actions/useWorkoutCopies';
import {
  OPEN_FAILED_TEXT,
  useWorkoutOpening,
  usePrepareSummary,
} from '@/workout-ui/useWorkoutOpening';

/**
 * What can be done with the workouts of the calendar. In `diary` they are copied, planned and
 * deleted; it is null where nothing may be changed.
 */
export function useCalendarActions(diary: string | null) {
  /** Of the last copying or deleting; null when a workout was opened since, of which `opening` tells. */
  const [failure, setFailure] = useState<string | null>(null);
  const copies = useWorkoutCopies(diary, setFailure);
  const menu = useWorkoutActions(diary, setFailure);
  const opening = useWorkoutOpening(OPEN_FAILED_TEXT);
  const showFinished = usePrepareSummary();
  return {
    copies,
    menu,
    /** Undefined while there is nothing to choose from. */
    openMenu: diary !== null && !copies.copying ? menu.show : undefined,
    openSummary: (id: string) => {
      setFailure(null);
      opening.run(id, showFinished, '/workout-summary');
    },
    /** The workout whose summary is being opened. */
    openingId: useStore(opening.opened, now => now.id),
    /** Why the last action failed, or an empty text. */
    error: failure ?? opening.error,
  };
}
