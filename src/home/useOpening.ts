import { type Href, useFocusEffect, useNavigation, useRouter } from 'expo-router';
import { useCallback, useMemo, useRef, useState } from 'react';

import type { WorkoutRow } from '@/home/week/WeekHistory';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { WorkoutGlance } from '@/training-data/weekGlance';

export interface Opening {
  /** The workout that is being opened. */
  busyId: string | null;
  /** It will run: the home stays as it was until that screen is there. */
  starting: boolean;
  error: string;
  run: (id: string, action: (id: string) => Promise<void>, path: Href) => void;
}

/** Fetches a workout and then opens its screen. Only the newest press leads anywhere. */
export function useOpening(): Opening {
  const router = useRouter();
  const navigation = useNavigation();
  const [busy, setBusy] = useState<{ id: string; path: Href } | null>(null);
  const [error, setError] = useState('');
  const presses = useRef(0);
  useFocusEffect(useCallback(() => () => setBusy(null), []));

  const run = useCallback(
    async (id: string, action: (id: string) => Promise<void>, path: Href) => {
      const press = ++presses.current;
      const isNewest = () => press === presses.current;
      setBusy({ id, path });
      setError('');
      try {
        await action(id);
        // Whoever has gone on to another section stays there.
        if (isNewest() && navigation.isFocused()) router.navigate(path);
      } catch {
        if (!isNewest()) return;
        setError('Не удалось открыть тренировку: нет связи с сервером');
        setBusy(null);
      }
    },
    [navigation, router],
  );
  return {
    busyId: busy?.id ?? null,
    starting: busy?.path === '/active-workout',
    error,
    run: useCallback((...press) => void run(...press), [run]),
  };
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
