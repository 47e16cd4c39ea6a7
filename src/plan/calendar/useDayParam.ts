import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect } from 'react';

import { dayKey, fromDayKey, isDayKey } from '@/foundation/language/days';

/** Selects the day with which the calendar was opened, once. */
export function useDayParam(select: (key: string) => void): void {
  // The router itself is not there yet when the app opens with this address.
  const navigation = useNavigation<{ setParams: (params: object) => void }>();
  const params = useLocalSearchParams<{ day?: string | string[] }>();
  const [day] = [params.day].flat();
  useEffect(() => {
    if (!isDayKey(day)) return;
    select(dayKey(fromDayKey(day))); // The address may name a 31st of February.
    navigation.setParams({ day: undefined });
  }, [day, select, navigation]);
}
