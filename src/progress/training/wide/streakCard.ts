import { monthShort } from '@/foundation/language/days';
import { NBSP, weeksWord, workoutsWord } from '@/foundation/language/russian';
import type { StreakModel, StreakWeek } from '@/training-data/weekStreak';

export const STREAK_WEEKS = 8;

export type StreakCardTexts = ReturnType<typeof streakCard>;

/** What the streak card shows of a model with at least eight weeks. */
export function streakCard({ weeks, goal, best }: StreakModel) {
  const shown = weeks.slice(-STREAK_WEEKS);
  const now = shown.at(-1);
  const done = now?.done ?? 0;
  const counted = now?.counted ?? false;
  const met = shown.filter(week => week.counted).length;
  const ofGoal = `${done} из${NBSP}${goal}`;
  const left = Math.max(0, goal - done);
  return {
    columns: shown.map((week, index) => ({ week, label: mondayLabel(week, shown[index - 1]) })),
    spoken:
      `Последние ${STREAK_WEEKS} недель: цель выполнена в${NBSP}${met} из${NBSP}${STREAK_WEEKS}, ` +
      `на этой неделе ${ofGoal}`,
    /** This week against its goal. */
    state: `Эта неделя: ${ofGoal}`,
    counted,
    /** What is still to do, or the best run. */
    note: !counted
      ? `ещё ${workoutsWord(left)} до\u00A0цели`
      : best
        ? `лучшая серия ${weeksWord(best.len)}`
        : '',
  };
}

/** The month stands only where it begins. */
function mondayLabel({ start }: StreakWeek, before?: StreakWeek): string {
  const day = String(start.getDate());
  return before?.start.getMonth() === start.getMonth() ? day : day + NBSP + monthShort(start);
}
