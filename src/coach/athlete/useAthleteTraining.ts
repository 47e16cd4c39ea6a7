import { useMemo } from 'react';

import { workoutsBetween } from '@/coach/athlete/athleteDays';
import { planWeek } from '@/coach/athlete/planWeek';
import { resultRows } from '@/coach/athlete/resultRows';
import { useIsDiaryOpen } from '@/coach/athlete/useIsDiaryOpen';
import { useWorkout } from '@/engine/useWorkout';
import { dayKey, parseDay, startOfWeek } from '@/foundation/language/days';
import { useOnScreenReturn } from '@/foundation/useOnScreenReturn';
import type { Profile } from '@/records/accountRecords';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';

const NONE: WorkoutListItem[] = [];

/** What the athlete has done and what is planned; empty until the diary is open. */
export function useAthleteTraining({ id, gender }: Profile, today: string) {
  const isOpen = useIsDiaryOpen(id);
  const history = useWorkout(store => store.history);
  const isLoaded = isOpen && history !== undefined;
  const activeId = useWorkout(store => store.active?.id);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const female = gender === 'female';

  const facts = useMemo(() => {
    const workouts = (isOpen && history?.filter(row => row.profile_id === id)) || NONE;
    const monday = dayKey(startOfWeek(parseDay(today)));
    const thisWeek = workoutsBetween(workouts, monday, today);
    return {
      workouts,
      results: resultRows(workouts, today, userId, female),
      week: planWeek(workouts, today, userId),
      doneThisWeek: thisWeek.filter(({ workout }) => workout.status === 'done').length,
    };
  }, [isOpen, history, id, today, userId, female]);

  const running = facts.workouts.find(
    ({ id: workoutId, status }) => status === 'in_progress' && workoutId !== activeId,
  );
  // The athlete may have trained while the coach was on other screens. When the app comes back, the
  // history is read anyway.
  useOnScreenReturn(
    useWorkout(store => store.refreshHistory),
    false,
  );
  return { ...facts, isOpen, isLoaded, running };
}

export type AthleteTraining = ReturnType<typeof useAthleteTraining>;
