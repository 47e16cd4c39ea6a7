import { createContext, useContext } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import {
  type HeaderContent,
  metricLine,
  type PinnedHeaderData,
} from '@/active-workout/running/header/headerTexts';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { NBSP } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { PlateGlyph } from '@/workout-ui/PlateGlyph';

interface Shown {
  data: PinnedHeaderData;
  side: HeaderContent;
}

/** The values that a tick changes: only what shows them is redrawn, and not the panel around it. */
export const HeaderValuesContext = createContext({} as Shown);

export interface MuscleFigureProps {
  height: number;
  gap: number;
}

export function MuscleFigure({ height, gap }: MuscleFigureProps) {
  const { sex, figure } = useContext(HeaderValuesContext).data;
  const { colors } = useTheme();
  return (
    <BodyFigure
      fills={figure.fills}
      accessibilityLabel={figure.aria}
      sex={sex}
      height={height}
      gap={gap}
      idle={colors.workoutFigureIdle}
      off={colors.workoutFigureOff}
    />
  );
}

export function ProgressPlate({ size }: { size: number }) {
  const { side } = useContext(HeaderValuesContext);
  const { colors } = useTheme();
  return (
    <PlateGlyph
      done={side.done}
      planned={side.planned}
      size={size}
      current={side.current}
      background={colors.panel}
      accessibilityLabel={side.spoken}
    />
  );
}

/** "2 из 5" */
export function CompletedSetCount({ style }: { style: StyleProp<TextStyle> }) {
  const { side } = useContext(HeaderValuesContext);
  const { ink } = useTheme();
  return <Text style={[style, tabular, ink.text]}>{side.count}</Text>;
}

export function Metric() {
  const { metric } = useContext(HeaderValuesContext).side;
  const { ink } = useTheme();
  if (!metric) return null;
  const { label, number, unit, gain } = metric;
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.7}
      style={[styles.metricLine, ink.muted]}
    >
      {label + NBSP}
      <Text style={[styles.metric, tabular, ink.text]}>{number}</Text>
      {NBSP + unit}
      {gain !== null && `${NBSP}·${NBSP}`}
      {gain !== null && <Text style={[styles.metric, tabular, ink.done]}>{gain}</Text>}
    </Text>
  );
}

/** The one-rep max in the layout for large text. */
export function WrappedMetric() {
  const { metric } = useContext(HeaderValuesContext).side;
  const { ink } = useTheme();
  if (!metric) return null;
  return <Text style={[styles.metric, tabular, ink.text]}>{metricLine(metric)}</Text>;
}

const styles = StyleSheet.create({
  metricLine: face('semibold', 13, 21),
  metric: face('heavy', 15),
});
export const METRIC_LINE_HEIGHT = styles.metric.lineHeight;
