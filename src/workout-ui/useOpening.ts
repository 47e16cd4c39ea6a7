import { type Href, useFocusEffect, useNavigation, useRouter } from 'expo-router';
import { useCallback, useRef, useState } from 'react';

export interface Opening {
  /** The workout that is being opened. */
  busyId: string | null;
  /** It will run: the screen stays as it was until that one is there. */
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
