import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useState } from 'react';

import { dayKey } from '@/foundation/days';
import { onForeground } from '@/platform/appState';

/** Today's key, also after the app has slept through midnight. */
export function useToday(): string {
  const [today, setToday] = useState(() => dayKey(new Date()));
  const look = useCallback(() => setToday(dayKey(new Date())), []);
  useEffect(() => onForeground(look), [look]);
  useFocusEffect(look);
  return today;
}
