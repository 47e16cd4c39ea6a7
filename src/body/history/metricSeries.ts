import { POINT_IDS, pointLabel } from '@/body/sizes/girthPoints';
import { sideLabel, slotKey, slotsOf } from '@/body/sizes/girthSlots';
import { girthSeries, type WeightPoint } from '@/body/sizes/sizeSeries';
import { dateLong, dateOf, periodLabel } from '@/foundation/language/days';
import { fixed1, NBSP, signed, withUnit } from '@/foundation/language/russian';
import { fixedWeightText, signedWeightText } from '@/foundation/language/units';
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

const CHART_METRICS = [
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

const CHART_MAX_POINTS = 12;

export type PlottedPoints = NonNullable<ReturnType<typeof plottedPoints>>;

/**
 * Up to twelve points around the chosen one, or around the last one before it where it has no value;
 * without one around the newest.
 */
export function plottedPoints(all: readonly ChartPoint[], chosen: ChartPoint['m'] | undefined) {
  const last = all.length - 1;
  // A day may have several measurements.
  const exact = all.findIndex(({ m }) => m.id === chosen?.id);
  const isUpTo = ({ m }: ChartPoint) => !chosen || m.measured_on <= chosen.measured_on;
  const index = exact < 0 ? Math.max(0, all.findLastIndex(isUpTo)) : exact;
  const start = Math.max(0, Math.min(all.length - CHART_MAX_POINTS, index));
  const focus = all[index];
  if (!focus) return null;
  return {
    points: all.slice(start, start + CHART_MAX_POINTS),
    /** The place of the focus among them. */
    focusAt: index - start,
    focus,
    /** The focus is the newest point of the series. */
    isLatest: index === last,
  };
}

const isMass = ({ unit }: Pick<ChartSeries, 'unit'>) => unit === 'кг';

export const valueText = (series: ChartSeries, value: number): string =>
  isMass(series) ? fixedWeightText(value) : withUnit(fixed1(value), series.unit);

/** The change since the first point, or the day of an older one. */
export function focusNote(series: ChartSeries, { focus, isLatest }: PlottedPoints): string {
  const [first] = series.all;
  if (!isLatest) return `на${NBSP}${dateOf(focus.m.measured_on)}`;
  if (!first || first === focus) return '';
  const change = focus.v - first.v;
  const text = isMass(series)
    ? signedWeightText(change)
    : withUnit(signed(change), series.deltaUnit);
  return `${text} за${NBSP}${periodLabel(first.m.measured_on, focus.m.measured_on)}`;
}

export function plotSpoken(series: ChartSeries, { points, focus }: PlottedPoints): string {
  const from = valueText(series, points[0]?.v ?? focus.v);
  const to = valueText(series, points.at(-1)?.v ?? focus.v);
  const chosen = `${dateLong(focus.m.measured_on)}, ${valueText(series, focus.v)}`;
  return `${series.label} по замерам: с ${from} до ${to}; выбран замер ${chosen}`;
}
