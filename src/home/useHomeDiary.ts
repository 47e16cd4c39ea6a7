import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { finishedWorkouts } from '@/foundation/language/planDays';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { chooseNext, doneThisWeek, nextPlanThisWeek, plansAheadThisWeek } from '@/home/homePlans';
import { useHomeRecovery } from '@/home/useHomeRecovery';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useSelectedWeekGoal } from '@/training-data/goals/useWeekGoal';
import { lastTimes } from '@/training-data/lastTimes';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';
import { glance, plannedForToday, repeatCandidates, weekDays } from '@/training-data/weekGlance';
import { streakModel, type StreakWeek } from '@/training-data/weekStreak';

const RECENT = 20;
const REPEATS = 4;

/** What the home shows of the open diary. Each value is worked out anew only when its own inputs change. */
export function useHomeDiary() {
  const history = useWorkout(store => store.history);
  const historyLoaded = useWorkout(store => store.historyLoaded);
  const hasActive = useWorkout(store => store.active !== null);
  const catalogById = useWorkout(store => store.catalogById);

  const { todaysPlan, laterPlan, ahead, days } = useMemo(
    () => ({
      todaysPlan: plannedForToday(history),
      laterPlan: nextPlanThisWeek(history),
      ahead: plansAheadThisWeek(history),
      days: weekDays(history),
    }),
    [history],
  );
  const recent = useMemo(() => finishedWorkouts(history).slice(0, RECENT), [history]);
  const { streak, week, goal } = useWeek(history);
  const thisWeek = useThisWeek(recent);

  const listed = useMemo(
    () => [todaysPlan, laterPlan, ...recent].filter(item => item !== null),
    [todaysPlan, laterPlan, recent],
  );
  const { details, loading } = useWorkoutDetails(listed);
  const detailsById = useMemo(() => new Map(details.map(one => [one.id, one])), [details]);
  const glances = useMemo(
    () => new Map(details.map(one => [one.id, glance(one, catalogById)])),
    [details, catalogById],
  );
  const lastSets = useMemo(
    () => lastTimes(details.filter(({ status }) => status === 'done')),
    [details],
  );
  const repeats = useMemo(() => repeatCandidates(recent, glances, REPEATS), [recent, glances]);
  const next = useMemo(
    () => chooseNext(todaysPlan, laterPlan, repeats, glances, hasActive),
    [todaysPlan, laterPlan, repeats, glances, hasActive],
  );
  const hasHistory = recent.length > 0;
  const recovery = useHomeRecovery(hasHistory);

  return {
    /** The workouts' exercises are on their way. */
    loading,
    historyLoaded,
    hasHistory,
    hasActive,
    /** Nothing has been done in this diary yet. */
    first: historyLoaded && !hasHistory && !hasActive,
    days,
    todaysPlan,
    /** Plans from today to Sunday. */
    ahead,
    streak,
    week,
    goal,
    /** This week's finished workouts with their totals; none before the first. */
    thisWeek,
    detailsById,
    glances,
    lastSets,
    repeats,
    next,
    recovery,
  };
}

export type HomeDiary = ReturnType<typeof useHomeDiary>;

type History = readonly WorkoutListItem[];

function useWeek(history: History) {
  const { goal, changes } = useSelectedWeekGoal();
  return useMemo(() => {
    const model = streakModel(history, goal, { minWeeks: 1, goalChanges: changes });
    const thisWeek = model.weeks.at(-1) as StreakWeek; // There always is one.
    return { streak: model.series, week: thisWeek, goal: model.goal };
  }, [history, goal, changes]);
}

function useThisWeek(recent: History) {
  const units = useUnits();
  return useMemo(
    () => doneThisWeek(recent),
    // oxlint-disable-next-line react/exhaustive-deps -- the totals are written in the chosen units
    [recent, units],
  );
}
