import { addDays, dayLabel } from '@/foundation/language/days';
import { NBSP, plural, plainSpaces } from '@/foundation/language/russian';
import type { RecoveryRow } from '@/training-data/recovery';
import { intensityLabels } from '@/training-data/trainingMath';

const ON_WEEKDAY = [
  'в воскресенье',
  'в понедельник',
  'во вторник',
  'в среду',
  'в четверг',
  'в пятницу',
  'в субботу',
] as const;

type Rest = Pick<RecoveryRow, 'name' | 'level' | 'date' | 'left' | 'stacked'>;

export type RecoverySplit = ReturnType<typeof recoverySummary>;

/** Which muscles still rest and which are ready, with the words for both. */
export function recoverySummary(rows: readonly RecoveryRow[]) {
  const resting = rows.filter(row => row.left > 0);
  // The whole body can't be ready while a part of it rests.
  const isPart = (muscle: string) => muscle !== 'full_body' || resting.length === 0;
  const ready = rows.filter(row => row.left <= 0 && isPart(row.muscle));
  const names = (some: readonly RecoveryRow[]) =>
    some.map(row => row.name.toLowerCase()).join(', ');
  const start = resting.length > 0 ? 'Готовы' : 'Готовы все';
  return {
    resting,
    ready,
    readyLine: ready.length > 0 ? `${start}: ${names(ready)}` : null,
    figureLabel:
      resting.length > 0
        ? `На фигуре отдыхают: ${plainSpaces(names(resting))}`
        : 'Все мышцы готовы',
  };
}

/** "тяжёлая, вчера" */
export function sinceText({ level, date }: Pick<Rest, 'level' | 'date'>, now: Date): string {
  const day = dayLabel(date, now, false);
  return level ? `${intensityLabels[level].toLowerCase()}, ${day}` : day;
}

export function sinceSpoken(row: Pick<Rest, 'level' | 'date'>, now: Date): string {
  const text = sinceText(row, now);
  return plainSpaces(row.level ? text : `без интенсивности, ${text}`);
}

export function stackedSpoken(n: number): string {
  if (n === 0) return '';
  const word = plural(n, 'тренировка', 'тренировки', 'тренировок');
  return `, ещё ${n}${NBSP}${word} до восстановления`;
}

export function readySpoken(left: number, now: Date): string {
  if (left <= 0) return 'готова';
  if (left === 1) return 'готова завтра';
  if (left > 6) return 'готова больше чем через неделю';
  return `готова ${ON_WEEKDAY[addDays(now, left).getDay()]}`;
}

export function barSpoken(row: Rest, now: Date): string {
  const since = sinceSpoken(row, now) + stackedSpoken(row.stacked.length);
  return `${plainSpaces(row.name)}: отдыхает, ${since}; ${readySpoken(row.left, now)}`;
}
