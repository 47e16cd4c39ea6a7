import { useRouter } from 'expo-router';
import { useState } from 'react';

import { fromDayKey } from '@/foundation/language/days';
import { useSheet } from '@/foundation/ui/sheet/useSheet';
import { PastWorkoutSheet } from '@/plan/PastWorkoutSheet';
import type { WorkoutListItem } from '@/records/workoutRecords';

/** Enters a workout that was done without the app on a day gone by. */
export function useAddPastWorkout(history: readonly WorkoutListItem[]) {
  const router = useRouter();
  const { open, close, props } = useSheet();
  const [day, setDay] = useState<string | null>(null);
  return {
    ask: (key: string) => {
      setDay(key);
      open();
    },
    sheet: (
      <PastWorkoutSheet
        {...props}
        history={history}
        initialDay={day === null ? null : fromDayKey(day)}
        onContinue={(start, end) =>
          close(() =>
            router.push({
              pathname: '/workout-edit',
              params: { start: start.toISOString(), end: end.toISOString() },
            }),
          )
        }
      />
    ),
  };
}
