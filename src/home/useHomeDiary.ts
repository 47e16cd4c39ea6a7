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
  const rows = useWorkout(store => store.rows);
  const activeId = useWorkout(({ active }) => active?.id);
  const hasActive = activeId !== undefined;
  const catalogById = useWorkout(store => store.catalogById);

  const { todaysPlan, laterPlan, ahead, days } = useMemo(() => {
    const known = history ?? NONE;
    return {
      // What was planned on this phone can be started before the history comes.
      todaysPlan: plannedForToday(rows),
      laterPlan: nextPlanThisWeek(known),
      ahead: plansAheadThisWeek(known),
      days: weekDays(rows),
    };
  }, [history, rows]);
  const recent = useMemo(
    // A workout that runs here and that somebody else has ended is not listed twice.
    () =>
      finishedWorkouts(history ?? NONE)
        .filter(({ id }) => id !== activeId)
        .slice(0, RECENT),
    [history, activeId],
  );
  const progress = useWeek(history);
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
    hasHistory,
    hasActive,
    /** Nothing has been done in this diary yet. */
    first: history !== undefined && !hasHistory && !hasActive,
    days,
    todaysPlan,
    /** Plans from today to Sunday. */
    ahead,
    /** The week and its goal; absent until both are known. */
    progress,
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

const NONE: History = [];

function useWeek(history: History | undefined) {
  const { goal, changes, known } = useSelectedWeekGoal();
  return useMemo(() => {
    if (!known || !history) return undefined;
    const model = streakModel(history, goal, { minWeeks: 1, goalChanges: changes });
    const thisWeek = model.weeks.at(-1) as StreakWeek; // There always is a present week.
    return { streak: model.series, week: thisWeek, goal: model.goal };
  }, [history, goal, changes, known]);
}

function useThisWeek(recent: History) {
  const units = useUnits();
  return useMemo(
    () => doneThisWeek(recent),
    // oxlint-disable-next-line react/exhaustive-deps -- the totals are written in the chosen units
    [recent, units],
  );
}
