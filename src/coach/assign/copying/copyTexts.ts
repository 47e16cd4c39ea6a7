import { dayLine } from '@/coach/athlete/athleteDays';

const FEW = ['', 'одному', 'двоим', 'троим'];

const onDay = (day: string) => `на ${dayLine(day).toLowerCase()}`;

export function copyLabel(athletes: number, day: string): string {
  if (athletes === 0) return 'Выберите спортсменов';
  return `Назначить ${FEW[athletes] ?? `${athletes} спортсменам`} ${onDay(day)}`;
}

export const copiedLine = (copies: number, day: string) => `Назначено: ${copies} ${onDay(day)}`;
