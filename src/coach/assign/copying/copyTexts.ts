import { dayLine } from '@/coach/athlete/athleteDays';
import { plural } from '@/foundation/language/russian';

const FEW = ['', 'одному', 'двоим', 'троим'];

const onDay = (day: string, now?: Date) => `на ${dayLine(day, now).toLowerCase()}`;

export function copyLabel(athletes: number, day: string, now?: Date): string {
  if (athletes === 0) return 'Выберите спортсменов';
  const many = plural(athletes, 'спортсмену', 'спортсменам', 'спортсменам');
  return `Назначить ${FEW[athletes] ?? `${athletes} ${many}`} ${onDay(day, now)}`;
}

export const copiedLine = (copies: number, day: string) => `Назначено: ${copies} ${onDay(day)}`;
