import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';

import { oneRmScale, ticks } from '@/exercises/detail/oneRmScale';
import { dateShort } from '@/foundation/language/days';
import { num, withUnit } from '@/foundation/language/russian';
import { weightUnit } from '@/foundation/language/units';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import Svg, { Circle, Line, Path, Polyline } from '@/platform/svg';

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
  const { colors } = useTheme();
  const large = useLargeText();
  const values = points.map(point => point.y);
  const grid = ticks(Math.min(...values), Math.max(...values));
  // "112,5" is wider than the usual two or three digits.
  const isWide = grid.some(value => num(value).length > 4);
  const column = (large ? 42 : 30) + (isWide ? 6 : 0);
  const left = column + 4;
  const { lines, marks } = oneRmScale(points, grid, { left, width });
  const record = marks.find(mark => mark.record);
  const first = points[0]?.t ?? 0;
  const last = points.at(-1)?.t ?? 0;
  const dateAt = (t: number) => dateShort(new Date(t));

  return (
    <>
      <Svg width={width} height={HEIGHT}>
        {lines.map(({ value, y }) => (
          <Line key={value} x1={column} x2={width} y1={y} y2={y} stroke={colors.panelSoft} />
        ))}
        <Line x1={column} x2={width} y1={BASE_LINE} y2={BASE_LINE} stroke={colors.border} />
        <Polyline
          points={marks.map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`).join(' ')}
          fill="none"
          stroke={colors.primaryButton}
          strokeWidth={2.5}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
        {marks.map((mark, index) => !mark.record && <Mark key={index} mark={mark} />)}
        {record && <Mark mark={record} />}
      </Svg>
      {record && (
        <Label
          style={[
            styles.record,
            { color: colors.text, top: Math.max(0, record.y - 26) },
            record.x > width - 60
              ? { right: 0, textAlign: 'right' }
              : { left: Math.max(0, record.x - LABEL_BOX / 2), ...styles.centred },
          ]}
        >
          {withUnit(num(record.value), weightUnit())}
        </Label>
      )}
      {lines.map(({ value, y }) => (
        <Label key={value} style={{ left: 0, top: y - 8, width: column - 2 }}>
          {num(value)}
        </Label>
      ))}
      <Label style={[styles.date, { left }]}>{dateAt(first)}</Label>
      {points.length > 2 && (
        <Label
          style={[styles.date, styles.centred, { left: (left + width - 8) / 2 - LABEL_BOX / 2 }]}
        >
          {dateAt((first + last) / 2)}
        </Label>
      )}
      <Label style={[styles.date, styles.right]}>{dateAt(last)}</Label>
    </>
  );
}

interface MarkProps {
  mark: { x: number; y: number; record?: boolean; manual?: boolean };
}

/** A circle for a workout's best, a diamond for a value typed in by hand. */
function Mark({ mark: { x, y, record = false, manual = false } }: MarkProps) {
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
  const { ink } = useTheme();
  return (
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={1.3}
      style={[styles.label, tabular, ink.faint, style]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  chart: { height: HEIGHT, marginTop: 10 },
  label: { position: 'absolute', ...face('regular', 11) },
  record: face('heavy', 12),
  date: { top: DATES_TOP },
  right: { right: 4 },
  centred: { width: LABEL_BOX, textAlign: 'center' },
});
