import { type Href, useFocusEffect, useNavigation, useRouter } from 'expo-router';
import { useCallback, useMemo, useRef, useState } from 'react';

import { useWorkoutStore } from '@/engine/useWorkout';
import { createStore, type Store } from '@/foundation/store/store';
import { useStandStill } from '@/foundation/store/useStandStill';
import { useStore } from '@/foundation/store/useStore';

export interface Opening {
  /** The workout that is being opened, in a store, so that only what shows it is redrawn. */
  opened: Store<{ id: string | null }>;
  error: string;
  run: (id: string, action: (id: string) => Promise<void>, path: Href) => void;
}

/** Fetches a workout and then opens its screen. Only the newest press leads anywhere. */
export function useOpening(): Opening {
  const router = useRouter();
  const navigation = useNavigation();
  const standStill = useStandStill();
  const [opened] = useState(() => createStore<{ id: string | null }>({ id: null }));
  const [error, setError] = useState('');
  const presses = useRef(0);
  useFocusEffect(useCallback(() => () => opened.set({ id: null }), [opened]));

  const run = useCallback(
    async (id: string, action: (id: string) => Promise<void>, path: Href) => {
      const press = ++presses.current;
      const isNewest = () => press === presses.current;
      opened.set({ id });
      setError('');
      standStill();
      try {
        await action(id);
        // Whoever has gone on to another section stays there.
        if (isNewest() && navigation.isFocused()) router.navigate(path);
      } catch {
        if (!isNewest()) return;
        setError('Не удалось открыть тренировку: нет связи с сервером');
        opened.set({ id: null });
      }
    },
    [navigation, router, standStill, opened],
  );
  return useMemo(
    () => ({ opened, error, run: (...press) => void run(...press) }),
    [opened, error, run],
  );
}

/** For `run`: makes the summary show this workout, and fails if it shows another one by then. */
export function useShowFinished(): (id: string) => Promise<void> {
  const store = useWorkoutStore();
  return useCallback(
    async id => {
      await store.get().showFinished(id);
      if (store.get().lastFinished?.id !== id) throw new Error('Another workout is shown');
    },
    [store],
  );
}

export function useIsOpening(opened: Opening['opened'], id: string | undefined): boolean {
  return useStore(opened, now => id !== undefined && now.id === id);
}
