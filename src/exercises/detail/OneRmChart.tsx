import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import Svg, { Circle, Line, Path, Polyline } from 'react-native-svg';

import { oneRmScale, ticks } from '@/exercises/detail/oneRmScale';
import { dateShort } from '@/foundation/language/days';
import { num, withUnit } from '@/foundation/language/russian';
import { weightUnit } from '@/foundation/language/units';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface OneRmChartPoint {
  t: number;
  /** In the shown unit. */
  y: number;
  record: boolean;
  manual?: boolean;
}

interface OneRmChartProps {
  /** In the order of time. */
  points: readonly OneRmChartPoint[];
  accessibilityLabel: string;
}

const HEIGHT = 150;
const BASE_LINE = 130;
const DATES_TOP = 135;
/** The width in which a label is centred on its point. */
const LABEL_BOX = 80;

/** "112,5" is wider than the usual two or three digits. */
function labelColumn(labels: readonly string[], large: boolean): number {
  const wide = labels.some(label => label.length > 4);
  if (large) return wide ? 48 : 42;
  return wide ? 36 : 30;
}

export function OneRmChart({ points, accessibilityLabel }: OneRmChartProps) {
  const [width, setWidth] = useState(0);
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={accessibilityLabel}
      onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width))}
      style={styles.chart}
    >
      {width > 0 && <Drawing points={points} width={width} />}
    </View>
  );
}

function Drawing({ points, width }: { points: readonly OneRmChartPoint[]; width: number }) {
  const { colors, units } = useTheme();
  const large = useLargeText();
  const values = points.map(point => point.y);
  const grid = ticks(Math.min(...values), Math.max(...values));
  const column = labelColumn(
    grid.map(value => num(value)),
    large,
  );
  const left = column + 4;
  const { lines, places } = oneRmScale(points, grid, { left, width });
  const marks = places.map((place, index) => ({
    ...points[index],
    value: values[index],
    ...place,
  }));
  const record = marks.find(mark => mark.record);
  const first = points[0];
  const last = points.at(-1);

  return (
    <>
      <Svg width={width} height={HEIGHT}>
        {lines.map(line => (
          <Line
            key={line.value}
            x1={column}
            x2={width}
            y1={line.y}
            y2={line.y}
            stroke={colors.panelSoft}
          />
        ))}
        <Line x1={column} x2={width} y1={BASE_LINE} y2={BASE_LINE} stroke={colors.border} />
        {marks.length > 1 && (
          <Polyline
            points={marks.map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`).join(' ')}
            fill="none"
            stroke={colors.primaryButton}
            strokeWidth={2.5}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        )}
        {marks.map((mark, index) => !mark.record && <Mark key={index} {...mark} />)}
        {record && <Mark {...record} />}
      </Svg>
      {record?.value !== undefined && (
        <Label
          style={[
            styles.record,
            { color: colors.text, top: Math.max(0, record.y - 26) },
            record.x > width - 60
              ? { right: 0, textAlign: 'right' }
              : { left: Math.max(0, record.x - LABEL_BOX / 2), ...styles.centred },
          ]}
        >
          {withUnit(num(record.value), weightUnit(units))}
        </Label>
      )}
      {lines.map(line => (
        <Label key={line.value} style={{ left: 0, top: line.y - 8, width: column - 2 }}>
          {num(line.value)}
        </Label>
      ))}
      {first && last && (
        <>
          <Label style={{ left, top: DATES_TOP }}>{dateShort(new Date(first.t))}</Label>
          {points.length > 2 && (
            <Label
              style={[
                styles.centred,
                { left: (left + width - 8) / 2 - LABEL_BOX / 2, top: DATES_TOP },
              ]}
            >
              {dateShort(new Date((first.t + last.t) / 2))}
            </Label>
          )}
          <Label style={{ right: 4, top: DATES_TOP }}>{dateShort(new Date(last.t))}</Label>
        </>
      )}
    </>
  );
}

interface MarkProps {
  x: number;
  y: number;
  record?: boolean;
  manual?: boolean;
}

/** A circle for a workout's best, a diamond for a value typed in by hand. */
function Mark({ x, y, record = false, manual = false }: MarkProps) {
  const { colors } = useTheme();
  if (manual) {
    const half = record ? 7.5 : 6.5;
    return (
      <Path
        d={`M${x} ${y - half}l${half} ${half}l${-half} ${half}l${-half} ${-half}z`}
        fill={record ? colors.record : colors.panel}
        stroke={colors.text}
        strokeWidth={2}
        strokeLinejoin="round"
      />
    );
  }
  return (
    <Circle
      cx={x}
      cy={y}
      r={record ? 5.5 : 4.5}
      fill={record ? colors.record : colors.primaryButton}
      stroke={colors.panel}
      strokeWidth={2}
    />
  );
}

function Label({ style, children }: { style: StyleProp<TextStyle>; children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={1.3}
      style={[styles.label, tabular, { color: colors.faint }, style]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  chart: { height: HEIGHT, marginTop: 10 },
  label: { position: 'absolute', ...face('regular', 11) },
  record: face('heavy', 12),
  centred: { width: LABEL_BOX, textAlign: 'center' },
});
