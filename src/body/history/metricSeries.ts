import { POINT_IDS, pointLabel } from '@/body/sizes/girthPoints';
import { sideLabel, slotKey, slotsOf } from '@/body/sizes/girthSlots';
import { girthSeries, type WeightPoint } from '@/body/sizes/sizeSeries';
import type { Measurement } from '@/records/accountRecords';
import type { BodySizesDay } from '@/records/operationTypes';

export interface ChartPoint {
  /** The measurement of this point. For typed sizes, the day stands for both. */
  m: Pick<Measurement, 'id' | 'measured_on'>;
  v: number;
  /** A weight that comes from a body report. */
  inbody?: boolean;
}

export interface ChartSeries {
  id: string;
  label: string;
  unit: string;
  deltaUnit: string;
  /** Oldest first. */
  all: readonly ChartPoint[];
  /** Its points are the analyser's measurements. */
  composition?: boolean;
}

export const CHART_METRICS = [
  { id: 'weight', label: 'Вес', unit: 'кг', key: 'weight_kg', deltaUnit: 'кг' },
  { id: 'muscle', label: 'Мышцы', unit: 'кг', key: 'skeletal_muscle_mass_kg', deltaUnit: 'кг' },
  { id: 'fat', label: 'Жир %', unit: '%', key: 'body_fat_percent', deltaUnit: 'п.п.' },
] as const;

const [WEIGHT, ...COMPOSITION] = CHART_METRICS;

const ofDay = (day: string) => ({ id: day, measured_on: day });

/** Only those with values: the weight, the girths, then muscle and fat. */
export function metricSeries(
  measurements: readonly Measurement[],
  days: readonly BodySizesDay[],
  weights: readonly WeightPoint[],
): ChartSeries[] {
  const weight = {
    ...WEIGHT,
    all: weights.map(({ date, v, source }) => ({
      m: ofDay(date),
      v,
      inbody: source === 'inbody',
    })),
  };
  const girths = slotsOf(POINT_IDS, true).map(slot => ({
    id: slotKey(slot),
    label: [pointLabel(slot.point), sideLabel(slot.side, true)].join(' ').trim(),
    unit: 'см',
    deltaUnit: 'см',
    all: girthSeries(days, slot).map(({ date, v }) => ({ m: ofDay(date), v })),
  }));
  const composition = COMPOSITION.map(metric => ({
    ...metric,
    composition: true,
    all: measurements.flatMap(m => {
      const v = m[metric.key];
      return typeof v === 'number' ? [{ m, v }] : [];
    }),
  }));
  return [weight, ...girths, ...composition].filter(({ all }) => all.length > 0);
}

export const CHART_MAX_POINTS = 12;

export interface ChartWindow {
  points: readonly ChartPoint[];
  /** Its place among them. */
  focusAt: number;
  focus: ChartPoint;
  /** The focus is the newest point of the series. */
  isLatest: boolean;
}

/** Up to twelve points around the focus day; without one around the newest. */
export function chartWindow(
  all: readonly ChartPoint[],
  focusDay: string | null,
): ChartWindow | null {
  const last = all.length - 1;
  const upTo = focusDay ? all.findLastIndex(({ m }) => m.measured_on <= focusDay) : last;
  const index = Math.max(0, upTo);
  const start = Math.max(0, Math.min(all.length - CHART_MAX_POINTS, index));
  const focus = all[index];
  if (!focus) return null;
  return {
    points: all.slice(start, start + CHART_MAX_POINTS),
    focusAt: index - start,
    focus,
    isLatest: index === last,
  };
}
