import { type Href, useNavigation, useRouter } from 'expo-router';
import { useCallback, useMemo, useRef, useState } from 'react';

import type { WorkoutRow } from '@/home/WeekHistory';
import type { WorkoutGlance } from '@/training-data/weekGlance';
import type { WorkoutListItem } from '@/training-data/workoutRecords';

export interface Opening {
  /** The workout that is being opened. */
  busyId: string | null;
  error: string;
  run: (id: string, action: (id: string) => Promise<void>, path: Href) => void;
}

/** Fetches a workout and then opens its screen. Only the newest press leads anywhere. */
export function useOpening(): Opening {
  const router = useRouter();
  const navigation = useNavigation();
  const [busyId, setBusyId] = useState<string | null>(null);
  const [error, setError] = useState('');
  const presses = useRef(0);

  const run = useCallback(
    async (id: string, action: (id: string) => Promise<void>, path: Href) => {
      const press = ++presses.current;
      const isNewest = () => press === presses.current;
      setBusyId(id);
      setError('');
      try {
        await action(id);
        // Whoever has gone on to another section stays there.
        if (isNewest() && navigation.isFocused()) router.navigate(path);
      } catch {
        if (isNewest()) setError('Не удалось открыть тренировку: нет связи с сервером');
      }
      if (isNewest()) setBusyId(null);
    },
    [navigation, router],
  );
  return { busyId, error, run: useCallback((...press) => void run(...press), [run]) };
}

/** The workouts as rows or tiles, each of which opens its own. */
export function useWorkoutRows(
  items: readonly WorkoutListItem[],
  glances: ReadonlyMap<string, WorkoutGlance>,
  { busyId, run }: Opening,
  action: (id: string) => Promise<void>,
  path: Href,
): WorkoutRow[] {
  return useMemo(
    () =>
      items.map(item => ({
        item,
        glance: glances.get(item.id),
        busy: item.id === busyId,
        onPress: () => run(item.id, action, path),
      })),
    [items, glances, busyId, run, action, path],
  );
}
