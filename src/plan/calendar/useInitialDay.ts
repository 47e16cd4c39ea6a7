import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { dayKey, fromDayKey, isDayKey } from '@/foundation/language/days';
import type { CalendarState } from '@/plan/calendar/useCalendar';

/** The day with which the calendar was opened. One that the address names is selected, once. */
export function useInitialDay({ selected, select }: CalendarState): string {
  const [opened, setOpened] = useState(selected);
  useDayParam(key => {
    select(key);
    setOpened(key);
  });
  return opened;
}

function useDayParam(select: (key: string) => void): void {
  // Uses the screen's own navigation, because the router isn't ready when the app opens with this
  // address.
  const navigation = useNavigation<{ setParams: (params: object) => void }>();
  const params = useLocalSearchParams<{ day?: string | string[] }>();
  const [day] = [params.day].flat();
  const choose = useEffectEvent(select);
  useEffect(() => {
    if (!isDayKey(day)) return;
    choose(dayKey(fromDayKey(day))); // Corrects a day that doesn't exist, such as 31 February.
    navigation.setParams({ day: undefined });
  }, [day, navigation]);
}
