import { pointById } from '@/body/sizes/girthPoints';
import { cmText, type GirthSlot } from '@/body/sizes/girthSlots';
import { girthOf } from '@/body/sizes/sizeDays';
import { DAY_MS, parseDay } from '@/foundation/language/days';
import { round } from '@/foundation/language/round';
import { NBSP } from '@/foundation/language/russian';
import type { Measurement } from '@/records/accountRecords';
import type { BodySizesDay } from '@/records/operationTypes';

export interface SizePoint {
  date: string;
  /** Centimetres or kilograms. */
  v: number;
  byCoach: boolean;
}

export interface WeightPoint extends SizePoint {
  /** Typed in, of a body report, or of a measurement that holds only a weight. */
  source: 'sizes' | 'inbody' | 'scale';
  measurementId?: string;
}

const byDate = (a: SizePoint, b: SizePoint) => (a.date < b.date ? -1 : a.date > b.date ? 1 : 0);

export function girthSeries(days: readonly BodySizesDay[], slot: GirthSlot): SizePoint[] {
  return days
    .flatMap(day => {
      const girth = girthOf(day, slot);
      return girth
        ? [{ date: day.measured_on, v: girth.cm, byCoach: girth.by_coach === true }]
        : [];
    })
    .sort(byDate);
}

/** An analyser tells more than the weight; the questionnaire asks for nothing else. */
export const isReport = (measurement: Measurement): boolean =>
  typeof measurement.skeletal_muscle_mass_kg === 'number' ||
  typeof measurement.body_fat_percent === 'number';

/** Of a day's weights the typed one counts most, then the first report's. */
export function weightSeries(
  days: readonly BodySizesDay[],
  measurements: readonly Measurement[],
): WeightPoint[] {
  const points = new Map<string, WeightPoint>();
  for (const { measured_on: date, weight_kg, weight_by_coach } of days) {
    if (weight_kg === null) continue;
    points.set(date, { date, v: weight_kg, byCoach: weight_by_coach === true, source: 'sizes' });
  }
  for (const measurement of measurements) {
    const { id, measured_on: date, weight_kg } = measurement;
    if (typeof weight_kg !== 'number') continue;
    const source = isReport(measurement) ? 'inbody' : 'scale';
    const known = points.get(date);
    if (known && !(source === 'inbody' && known.source === 'scale')) continue;
    points.set(date, { date, v: weight_kg, byCoach: false, source, measurementId: id });
  }
  return [...points.values()].sort(byDate);
}

export function lastTwo<T>(series: readonly T[]): { now: T | null; before: T | null } {
  return { now: series.at(-1) ?? null, before: series.at(-2) ?? null };
}

const mean = (points: readonly SizePoint[]) =>
  points.reduce((sum, { v }) => sum + v, 0) / points.length;

/** `weekly`: they are the means of two weeks instead of two single weights. */
export function weightComparison(weights: readonly SizePoint[]) {
  const { now, before } = lastTwo(weights);
  if (!now || !before) return null;
  const last = parseDay(now.date).getTime();
  const age = ({ date }: SizePoint) => Math.round((last - parseDay(date).getTime()) / DAY_MS);
  // Only the last fortnight matters, however long the diary is.
  const recent = weights.slice(-14).filter(point => age(point) < 14);
  const weekBefore = recent.filter(point => age(point) >= 7);
  if (recent.length < 4 || weekBefore.length === 0) {
    return { now: now.v, before: before.v, weekly: false };
  }
  const thisWeek = recent.filter(point => age(point) < 7);
  return { now: mean(thisWeek), before: mean(weekBefore), weekly: true };
}

/** Which way the goal leads: −1, 1, or 0 for neither. `metric`: "weight" or a girth point. */
export function sizeDirection(goal: string | null | undefined, metric: string): -1 | 0 | 1 {
  const shows = (what: string) => metric === 'weight' || pointById.get(metric)?.shows === what;
  if (goal === 'fat_loss' && shows('fat')) return -1;
  if (goal === 'muscle' && shows('muscle')) return 1;
  return 0;
}

export interface SizeChange {
  text: string;
  /** It leads to the goal. */
  toward: boolean;
  flat: boolean;
  spoken: string;
}

/** In shown units; a change as large as the threshold counts. */
export function sizeChange(
  now: number,
  before: number,
  unit: string,
  direction: number,
  threshold = 0.5,
): SizeChange {
  const difference = now - before;
  if (Math.abs(difference) + 1e-8 < threshold) {
    return { text: `±0${NBSP}${unit}`, toward: false, flat: true, spoken: 'без изменений' };
  }
  const rounded = round(difference, 1);
  const toward = direction !== 0 && Math.sign(rounded) === direction;
  const size = cmText(Math.abs(rounded));
  const mark = toward ? `✓${NBSP}` : '';
  const aim = direction === 0 ? '' : toward ? ', к цели' : ', от цели';
  return {
    text: `${mark}${rounded > 0 ? '+' : '−'}${size}${NBSP}${unit}`,
    toward,
    flat: false,
    spoken: `${rounded > 0 ? 'больше' : 'меньше'} на ${size} ${unit}${aim}`,
  };
}

export const tapeThreshold = (point: string): number => pointById.get(point)?.least ?? 0.5;

/** So far from the last value that it may be a slip of the finger. */
export const isJump = (before: number, after: number, isWeight: boolean): boolean =>
  Math.abs(after - before) > (isWeight ? 5 : 10);
