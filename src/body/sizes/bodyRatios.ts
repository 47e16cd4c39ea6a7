import { girthOf } from '@/body/sizes/sizeDays';
import { round } from '@/foundation/language/round';
import type { BodySizesDay } from '@/records/operationTypes';

export interface BodyRatio {
  value: number;
  /** The day of the girths. */
  date: string;
  /** Null without a norm. */
  limit: number | null;
  over: boolean;
}

const MIN_HEIGHT_CM = 100;
const WAIST_HEIGHT_LIMIT = 0.5;
const WAIST_HIP_LIMITS: Readonly<Record<string, number>> = { male: 0.9, female: 0.85 };

function ratio(a: number, b: number, date: string, limit: number | null): BodyRatio {
  const value = round(a / b, 2);
  return { value, date, limit, over: limit !== null && value > limit };
}

const girthAt = (day: BodySizesDay, point: string) =>
  day.girths.find(girth => girth.point === point)?.cm;

/** The ratio of the latest day that has both girths. */
export function waistHipRatio(
  days: readonly BodySizesDay[],
  sex: string | null | undefined,
): BodyRatio | null {
  const day = days.findLast(other => girthAt(other, 'waist') && girthAt(other, 'hips'));
  const waist = day && girthAt(day, 'waist');
  const hips = day && girthAt(day, 'hips');
  if (!waist || !hips) return null;
  return ratio(waist, hips, day.measured_on, WAIST_HIP_LIMITS[sex ?? ''] ?? null);
}

export function waistHeightRatio(
  days: readonly BodySizesDay[],
  heightCm: number | null | undefined,
): BodyRatio | null {
  if (!heightCm || heightCm < MIN_HEIGHT_CM) return null;
  const slot = { point: 'waist', side: 'none' } as const;
  const day = days.findLast(other => girthOf(other, slot));
  const waist = girthOf(day, slot)?.cm;
  return day && waist ? ratio(waist, heightCm, day.measured_on, WAIST_HEIGHT_LIMIT) : null;
}
