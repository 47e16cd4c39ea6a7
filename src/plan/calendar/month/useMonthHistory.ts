import { useCallback, useEffect, useMemo } from 'react';

import { dayKey } from '@/foundation/language/days';
import { workoutDay } from '@/foundation/language/planDays';
import { useStore } from '@/foundation/store/useStore';
import { oldestDay } from '@/plan/calendar/calendarDays';
import { monthSpan } from '@/plan/calendar/calendarPeriod';
import { olderMonthKey, olderWorkouts } from '@/plan/calendar/month/olderWorkoutsStore';
import type { WorkoutListItem } from '@/records/workoutRecords';

/** A month is loaded only when it stays in view this long, not when it is swiped past. */
const STILL_MS = 250;

/** The diary's list, and before it what the server knows of the shown month. */
export function useMonthHistory(
  profileId: string | null,
  history: WorkoutListItem[],
  isKnown: boolean,
  month: Date,
): { history: WorkoutListItem[]; reload: () => Promise<void> } {
  const listFrom = useMemo(() => oldestDay(history), [history]);
  const reachesBack = isKnown && listFrom !== null && dayKey(monthSpan(month).first) < listFrom;
  const wanted = profileId !== null && reachesBack ? olderMonthKey(profileId, month) : null;
  const older = useStore(olderWorkouts.store, months => (wanted ? months[wanted] : undefined));

  const reload = useCallback(async () => {
    if (!wanted || !profileId || !listFrom) return;
    // Without an answer the calendar shows what the phone has.
    await olderWorkouts.load(profileId, month, listFrom).catch(() => undefined);
  }, [wanted, profileId, listFrom, month]);

  const isMissing = wanted !== null && older?.listFrom !== listFrom;
  useEffect(() => {
    if (!isMissing) return;
    const timer = setTimeout(() => void reload(), STILL_MS);
    return () => clearTimeout(timer);
  }, [isMissing, reload]);

  const merged = useMemo(() => {
    if (!older || !listFrom) return history;
    const listed = new Set(history.map(({ id }) => id));
    const added = older.items.filter(
      item => !listed.has(item.id) && (workoutDay(item) ?? listFrom) < listFrom,
    );
    return added.length > 0 ? [...history, ...added] : history;
  }, [history, older, listFrom]);

  return { history: merged, reload };
}
