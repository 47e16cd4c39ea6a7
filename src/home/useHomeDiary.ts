import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { finishedWorkouts } from '@/foundation/language/planDays';
import {
  chooseNextWorkout,
  historyThisWeek,
  nextPlanThisWeek,
  plansAheadThisWeek,
} from '@/home/homePlans';
import { useHomeRecovery } from '@/home/useHomeRecovery';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useSelectedWeekGoal } from '@/training-data/goals/useWeekGoal';
import { lastTimes } from '@/training-data/lastTimes';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';
import { glance, plannedForToday, repeatCandidates, weekDays } from '@/training-data/weekGlance';
import { streakModel, type StreakWeek } from '@/training-data/weekStreak';

const RECENT = 20;
const REPEATS = 4;

/** What the home shows of the open diary. A long history is looked through only when it changes. */
export function useHomeDiary() {
  const history = useWorkout(store => store.history);
  const rows = useWorkout(store => store.rows);
  const activeId = useWorkout(({ active }) => active?.id);
  const hasActive = activeId !== undefined;
  const catalogById = useWorkout(store => store.catalogById);

  const { todaysPlan, laterPlan, ahead, days, recent } = useMemo(() => {
    // What runs here has its own card, though the lists may still plan it, or somebody else has ended it.
    const isOther = ({ id }: WorkoutListItem) => id !== activeId;
    const known = (history ?? NONE).filter(isOther);
    // What was planned on this phone can be started before the history comes.
    const others = rows.filter(isOther);
    return {
      todaysPlan: plannedForToday(others),
      laterPlan: nextPlanThisWeek(known),
      ahead: plansAheadThisWeek(known),
      days: weekDays(others),
      recent: finishedWorkouts(known).slice(0, RECENT),
    };
  }, [history, rows, activeId]);
  const progress = useWeek(history);

  const listed = [todaysPlan, laterPlan, ...recent].filter(item => item !== null);
  const { details, loading } = useWorkoutDetails(listed);
  const glances = useMemo(
    () => new Map(details.map(one => [one.id, glance(one, catalogById)])),
    [details, catalogById],
  );
  const repeats = repeatCandidates(recent, glances, REPEATS);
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
    thisWeek: historyThisWeek(recent),
    detailsById: new Map(details.map(one => [one.id, one])),
    glances,
    /** What each exercise was last done with. */
    lastSets: lastTimes(details.filter(({ status }) => status === 'done')),
    repeats,
    next: chooseNextWorkout(todaysPlan, laterPlan, repeats, glances, hasActive),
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
