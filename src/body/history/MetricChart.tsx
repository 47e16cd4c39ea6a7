import { memo, useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { MetricPills } from '@/body/history/MetricPills';
import { MetricPlot } from '@/body/history/MetricPlot';
import {
  type ChartPoint,
  type ChartSeries,
  type PlottedPoints,
  plottedPoints,
  focusNote,
  metricSeries,
  plotSpoken,
  valueText,
} from '@/body/history/metricSeries';
import type { WeightPoint } from '@/body/sizes/sizeSeries';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { Measurement } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

const TALL_FOLD_HEIGHT = 900;

interface MetricChartProps {
  measurements: readonly Measurement[];
  /** Of the selected measurement; empty for none. */
  selectedId: string;
  wide?: boolean;
  sizes: Pick<BodySizesOfDiary, 'days'>;
  weights: readonly WeightPoint[];
}

/** One metric over its last measurements. Muscle and fat follow the selected measurement, the others a touch. */
export const MetricChart = memo(function MetricChart({
  measurements,
  selectedId,
  wide = false,
  sizes: { days },
  weights,
}: MetricChartProps) {
  const text = useProgressStyles();
  const height = usePlotHeight(wide);
  const selectMeasurement = useVandelorix(session => session.selectMeasurement);
  const [metric, setMetric] = useState('weight');
  const [touched, setTouched] = useState<ChartPoint['m']>();
  const offered = useMemo(
    () => metricSeries(measurements, days, weights),
    [measurements, days, weights],
  );

  const series = offered.find(({ id }) => id === metric) ?? offered[0];
  const selected = measurements.find(({ id }) => id === selectedId);
  const focus = series?.composition ? selected : touched;
  const part = useMemo(() => series && plottedPoints(series.all, focus), [series, focus]);
  const isComposition = series?.composition === true;
  const pick = useCallback(
    ({ m }: ChartPoint) => {
      if (isComposition) void selectMeasurement(m.id);
      else setTouched(m);
    },
    [isComposition, selectMeasurement],
  );
  const choose = (id: string) => {
    setMetric(id);
    setTouched(undefined);
  };
  if (!series || !part) return null;

  const pills = <MetricPills series={offered} chosen={series.id} wide={wide} onChoose={choose} />;
  return (
    <View style={styles.chart}>
      {wide && pills}
      <View style={[text.outline, styles.chart]}>
        {!wide && pills}
        <ChartHead series={series} part={part} />
        <MetricPlot part={part} spoken={plotSpoken(series, part)} height={height} onPick={pick} />
      </View>
    </View>
  );
});

function usePlotHeight(wide: boolean): number {
  const { mode, height } = useFoldLayout();
  if (!wide) return 104;
  return mode === 'foldPortrait' && height >= TALL_FOLD_HEIGHT ? 250 : 196;
}

function ChartHead({ series, part }: { series: ChartSeries; part: PlottedPoints }) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  return (
    <View>
      <View style={[text.rowBetween, styles.head]}>
        <Text style={[styles.value, tabular, ink.text]}>{valueText(series, part.focus.v)}</Text>
        <Text style={[text.small, ink.muted]}>{focusNote(series, part)}</Text>
      </View>
      {part.focus.inbody && <Text style={text.small}>Вес из InBody</Text>}
      {part.points.length === 1 && (
        <Text style={text.small}>Изменение появится после второго замера</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { gap: 10 },
  head: { flexWrap: 'wrap', columnGap: 12 },
  value: face('heavy', 22),
});
