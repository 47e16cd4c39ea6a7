import { useCallback, useEffect, useState } from 'react';

import { coachDayCoachAthletesDayGet } from '@/api/operations';
import { workoutTitle } from '@/coach/athlete/workoutTitle';
import { useAskingAgain } from '@/coach/list/useAskingAgain';
import type { CoachDay } from '@/records/operationTypes';
import { deviceTimeZone } from '@/training-data/weekStreak';

/** By diary; null when there was no answer. */
type Titles = ReadonlyMap<string, string[]> | null;

const UNKNOWN: Titles = new Map();

/** What the athletes have on a day already. `reload` asks again. */
export function useDayOfAthletes(day: string): {
  hintOf: (diaryId: string) => string;
  reload: () => void;
} {
  const [answer, setAnswer] = useState<{ day: string; titles: Titles }>();
  const [asked, setAsked] = useState(0);
  useEffect(() => {
    let isDropped = false;
    const show = (titles: Titles) => !isDropped && setAnswer({ day, titles });
    coachDayCoachAthletesDayGet({ on: day, tz: deviceTimeZone() }).then(
      ({ items }) => show(titlesOf(items)),
      () => show(null),
    );
    return () => void (isDropped = true);
  }, [day, asked]);

  const reload = useCallback(() => setAsked(count => count + 1), []);
  const titles = answer?.day === day ? answer.titles : UNKNOWN;
  useAskingAgain(titles === null, reload);
  function hintOf(diaryId: string): string {
    if (!titles) return 'не загрузилось';
    const busy = titles.get(diaryId) ?? [];
    return busy.length > 0 ? `уже есть: ${busy.join(', ')}` : 'свободно';
  }
  return { hintOf, reload };
}

const titlesOf = (athletes: readonly CoachDay[]): Titles =>
  new Map(
    athletes.map(({ profile_id, workouts = [] }) => [
      profile_id,
      workouts.filter(({ status }) => status !== 'skipped').map(workoutTitle),
    ]),
  );
