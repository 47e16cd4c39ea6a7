import { startOfWeek, weekRange } from '@/foundation/language/days';
import { duration, durationDelta, signed } from '@/foundation/language/russian';
import { formatVolume } from '@/foundation/language/units';
import type { WeekTotals } from '@/training-data/weekStreak';

export interface WeekTile {
  label: string;
  value: string;
  /** The difference to the same part of last week. */
  delta: string;
  lower: boolean;
  /** True for a change for the worse; a shorter workout is none. */
  bad: boolean;
}

export interface WeekPair {
  current: WeekTotals;
  previous: WeekTotals;
}

export const thisWeekRangeText = (now = new Date()): string => weekRange(startOfWeek(now));

export function weekStats({ current, previous }: WeekPair): [WeekTile, WeekTile, WeekTile] {
  const count = current.count - previous.count;
  const seconds = current.seconds - previous.seconds;
  const volume = shownDifference(current.volume - previous.volume);
  return [
    {
      label: 'Тренировки',
      value: String(current.count),
      delta: signed(count, 0),
      lower: count < 0,
      bad: count < 0,
    },
    {
      label: 'Время',
      value: duration(current.seconds),
      delta: durationDelta(seconds),
      lower: seconds < 0,
      bad: false,
    },
    {
      label: 'Объём',
      value: formatVolume(current.volume),
      delta: volumeDelta(volume),
      lower: volume < 0,
      bad: volume < 0,
    },
  ];
}

/** A difference too small to be shown counts as no change. */
const shownDifference = (kg: number) => (formatVolume(Math.abs(kg)) === formatVolume(0) ? 0 : kg);

function volumeDelta(kg: number): string {
  if (kg === 0) return '0';
  return (kg > 0 ? '+' : '−') + formatVolume(Math.abs(kg));
}

/** A sentence in place of the bare sign. */
export function changeWords(delta: string): string {
  if (/^0(\s|$)/.test(delta)) return 'как на прошлой';
  const arrow = delta.startsWith('−') ? '↓' : '↑';
  return `${arrow}\u00A0${delta.slice(1)} к\u00A0прошлой`;
}
