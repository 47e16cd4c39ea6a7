import { NBSP, workoutsWord } from '@/foundation/language/russian';

/** Five stands for five or more. */
export const WEEK_GOAL_OPTIONS = [2, 3, 4, 5] as const;

export function weekGoalLabel(goal: number): string {
  return goal >= 5 ? `5+${NBSP}тренировок` : workoutsWord(goal);
}
