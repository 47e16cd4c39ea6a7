import { dayKey, weekdayOf } from '@/foundation/language/days';
import { daysWord } from '@/foundation/language/russian';
import { toggled } from '@/foundation/toggled';
import { weekDays } from '@/training-data/goals/firstWeek';
import {
  goalForDays,
  normalizeDays,
  type OnboardingAnswers,
  weekOptions,
} from '@/training-data/goals/questionnaire';

export interface WeekPlan {
  /** Workouts a week, 2 to 5. */
  goal: number;
  /** Chosen weekdays, Monday 1. */
  days: number[];
  /** Says that the chosen days have changed the goal. */
  message: string;
}

const clampChoice = (goal: number) => Math.min(5, Math.max(2, Math.round(goal)));

/** The plan from earlier answers, given here or elsewhere. */
export function knownPlan(
  goal: number | null | undefined,
  days: readonly number[] | null | undefined,
): WeekPlan {
  return { goal: clampChoice(goal ?? 3), days: normalizeDays(days), message: '' };
}

/** What the page answers: a stored value that nobody has touched stays as it is, also one that is still to come. */
export function answersForWeek(
  plan: WeekPlan,
  touched: Partial<WeekPlan>,
  stored: { goal: number | null | undefined; days: readonly number[] | undefined } | null,
): Pick<OnboardingAnswers, 'weekGoal' | 'trainingDays'> {
  const lacksGoal = stored !== null && stored.goal == null;
  const lacksDays = stored !== null && stored.days === undefined;
  return {
    ...((touched.goal !== undefined || lacksGoal) && { weekGoal: plan.goal }),
    ...((touched.days !== undefined || lacksDays) && { trainingDays: plan.days }),
  };
}

export function toggleDay({ goal: before, days: chosen }: WeekPlan, day: number): WeekPlan {
  const days = normalizeDays(toggled(chosen, day));
  const goal = goalForDays(before, days);
  return { goal, days, message: goal === before ? '' : goalChanged(days.length, goal) };
}

function goalChanged(count: number, goal: number): string {
  const label = weekOptions.find(option => option.n === goal)?.label ?? goal;
  return `Выбрано ${daysWord(count)}. Новая цель на неделю — ${label}.`;
}

/** "Первая неделя — сегодня, ср, сб." */
export function firstWeekText(
  { goal, days }: WeekPlan,
  hasTrained: boolean,
  now = new Date(),
): string {
  const today = dayKey(now);
  const names = weekDays(now, goal, days, hasTrained).map(day =>
    day === today ? 'сегодня' : weekdayOf(day).toLowerCase(),
  );
  return `Первая неделя — ${names.join(', ')}.`;
}
