import type { ChartSeries, ChartWindow } from '@/body/history/metricSeries';
import { dateLong, dateShort, periodLabel } from '@/foundation/language/days';
import { fixed1, NBSP, signed, withUnit } from '@/foundation/language/russian';
import { fixedWeightText, signedWeightText } from '@/foundation/language/units';

const isMass = ({ unit }: Pick<ChartSeries, 'unit'>) => unit === 'кг';

export const valueText = (series: ChartSeries, value: number): string =>
  isMass(series) ? fixedWeightText(value) : withUnit(fixed1(value), series.unit);

/** The change since the first point, or the day of an older one. */
export function focusNote(series: ChartSeries, { focus, isLatest }: ChartWindow): string {
  const [first] = series.all;
  if (!isLatest) return `на${NBSP}${dateShort(focus.m.measured_on)}`;
  if (!first || first === focus) return '';
  const change = focus.v - first.v;
  const text = isMass(series)
    ? signedWeightText(change)
    : withUnit(signed(change), series.deltaUnit);
  return `${text} за${NBSP}${periodLabel(first.m.measured_on, focus.m.measured_on)}`;
}

export function plotSpoken(series: ChartSeries, { points, focus }: ChartWindow): string {
  const from = valueText(series, points[0]?.v ?? focus.v);
  const to = valueText(series, points.at(-1)?.v ?? focus.v);
  const chosen = `${dateLong(focus.m.measured_on)}, ${valueText(series, focus.v)}`;
  return `${series.label} по замерам: с ${from} до ${to}; выбран замер ${chosen}`;
}
