import { longDay, weekdayOf } from '@/foundation/language/days';
import type { FirstStepsFacts, FirstStep } from '@/hints/firstSteps';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { plansAhead } from '@/training-data/plansAhead';
import { summaryTitle } from '@/training-data/workoutTitles';

export type FirstStepsRole = FirstStepsFacts['role'];

/** What the diary itself tells about the first steps. `userId` is its owner's. */
export function diaryFacts(history: readonly WorkoutListItem[] = [], userId: string | undefined) {
  const plans = plansAhead(history);
  const days = plans.slice(0, 3).map(({ day }) => weekdayOf(day));
  const isFromCoach = (by: string | null) => Boolean(by) && by !== userId;
  const fromCoach = plans.find(({ workout }) => isFromCoach(workout.assigned_by_user_id));
  const done = history.filter(({ status }) => status === 'done');
  return {
    done: done.length,
    doneFromCoach: done.some(
      ({ assigned_by_user_id: by, lead }) => isFromCoach(by) || lead?.coach === true,
    ),
    planAhead: plans.length > 0,
    hadPlan: history.some(workout => Boolean(workout.scheduled_on)),
    planDays: days.map((day, at) => (at ? day.toLowerCase() : day)).join(', ') || null,
    coachPlan: fromCoach ? `${summaryTitle(fromCoach.workout)} · ${longDay(fromCoach.day)}` : null,
  };
}

const PATHS = {
  onboarding: '/onboarding',
  week: '/first-week',
  start: '/exercise-picker',
  progress: '/dashboard',
  plan: '/plan',
  athletes: '/athletes-tab',
  coach: '/more',
} as const;

/** Where a step is taken. What is done for an athlete needs to know which one. */
export function stepPath(target: FirstStep['target'], athleteId: string | null) {
  if (target !== 'assign' && target !== 'athlete') return PATHS[target];
  if (!athleteId) return PATHS.athletes;
  return `/athlete?id=${athleteId}${target === 'assign' ? '&assign=1' : ''}` as const;
}
