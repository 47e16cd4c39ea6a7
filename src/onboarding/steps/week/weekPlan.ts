import { dayKey, parseDay } from '@/foundation/language/days';
import { daysWord } from '@/foundation/language/russian';
import { toggled } from '@/foundation/toggled';
import { weekDays } from '@/training-data/goals/firstWeek';
import {
  goalForDays,
  normalizeDays,
  weekdays,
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

/** From what was answered before, here or elsewhere. */
export function knownPlan(
  goal: number | null | undefined,
  days: readonly number[] | null | undefined,
): WeekPlan {
  return { goal: clampChoice(goal ?? 3), days: normalizeDays(days), message: '' };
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
export function firstWeekText({ goal, days }: WeekPlan, now = new Date()): string {
  const today = dayKey(now);
  const names = weekDays(now, goal, days).map(day => {
    if (day === today) return 'сегодня';
    return weekdays.find(({ n }) => n === (parseDay(day).getDay() || 7))?.short;
  });
  return `Первая неделя — ${names.join(', ')}.`;
}
