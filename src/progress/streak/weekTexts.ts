import { addDays } from '@/foundation/language/days';
import { NBSP, plural, typo, weeksWord, workoutsWord } from '@/foundation/language/russian';
import type { Palette } from '@/foundation/theme/palettes';
import type { StreakModel, StreakWeek } from '@/training-data/weekStreak';
import { iceText } from '@/workout-ui/progress/markShapes';

/** Monday first. */
export const SHORT_WEEKDAYS = ['Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб', 'Вс'] as const;

/** "Тренировки: Пн 5, Ср 7" */
export function daysSpoken({ start, days }: Pick<StreakWeek, 'start' | 'days'>): string {
  if (days.length === 0) return 'Тренировок не было';
  const spoken = days.map(day => `${SHORT_WEEKDAYS[day]} ${addDays(start, day).getDate()}`);
  return `Тренировки: ${spoken.join(', ')}`;
}

/** "2 из 3", or what was done beyond the goal. */
export function countText({ done, goal }: Pick<StreakWeek, 'done' | 'goal'>): string {
  if (done > goal) return `${workoutsWord(done)} при\u00A0цели\u00A0${goal}`;
  return `${done}${NBSP}из${NBSP}${goal}`;
}

export function statusOf(week: StreakWeek, colors: Palette): { text: string; color: string } {
  if (week.frozen) return { text: 'заморожена', color: iceText(colors) };
  if (week.counted) return { text: 'засчитана', color: colors.done };
  if (week.inProgress) {
    const left = week.goal - week.done;
    return { text: `ещё\u00A0${left}\u00A0до\u00A0цели`, color: colors.muted };
  }
  const color = week.broke === undefined ? colors.muted : colors.worse;
  return { text: typo('не засчитана'), color };
}

/** What the week was for a run; empty for most. */
export function noteOf(week: StreakWeek, { current, best }: StreakModel): string {
  if (week.frozen) return 'Серия сохранилась, в её длину неделя не входит.';
  if (week.broke !== undefined) {
    const word = plural(week.broke, 'недели', 'недель', 'недель');
    return `Серия из\u00A0${week.broke}\u00A0${word} на\u00A0этом закончилась.`;
  }
  if (current?.start === week.index && !week.current) {
    return typo('С неё началась текущая серия.');
  }
  if (best && best !== current && best.end === week.index) return 'Последняя неделя лучшей серии.';
  return '';
}

/** The streak in words: its length, and how it stands to the best one. */
export function heroTexts({ series, best, current }: StreakModel): { title: string; line: string } {
  return {
    title: series > 0 ? `${weeksWord(series)} подряд` : 'Серии сейчас нет',
    line: !best
      ? 'Засчитанных недель пока нет'
      : best === current
        ? 'Это лучшая серия'
        : `Лучшая серия: ${weeksWord(best.len)}`,
  };
}
