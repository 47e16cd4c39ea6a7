import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useState } from 'react';

import { dayKey } from '@/foundation/language/days';
import { onForeground } from '@/platform/appState';

const LOOK_AGAIN_MS = 60_000;

/** Today's key, also after midnight: whether the app has slept through it or stayed open. */
export function useToday(): string {
  const [today, setToday] = useState(() => dayKey(new Date()));
  const look = useCallback(() => setToday(dayKey(new Date())), []);
  useEffect(() => onForeground(look), [look]);
  useEffect(() => {
    const timer = setInterval(look, LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [look]);
  useFocusEffect(look);
  return today;
}
