import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  pointX,
  STRIP,
  stripBars,
  type StripDot,
  muscleMassPoints,
} from '@/body/training/chart/stripShapes';
import type { WeekAxis } from '@/body/training/chart/weekAxis';
import type { BodyGroup, SegmentPoint } from '@/body/training/segmentPoints';
import { dateOf } from '@/foundation/language/days';
import { fixedWeight } from '@/foundation/language/units';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useMeasuredSize } from '@/foundation/useMeasuredSize';
import Svg, { Circle, Line, Polyline, Rect } from '@/platform/svg';

interface GroupStripProps {
  axis: WeekAxis;
  points: readonly SegmentPoint[];
  group: BodyGroup;
  /** One value for each week; null while unknown. */
  volumes: readonly number[] | null;
  compact: boolean;
  /** The later point of the compared pair. */
  pair: number | null;
  onPick?: (index: number) => void;
}

/** One group's muscle as a line, with its weekly volume as bars below. */
export const GroupStrip = memo(function GroupStrip(props: GroupStripProps) {
  const { axis, points, group, volumes, compact, pair, onPick } = props;
  const { colors } = useTheme();
  const [{ width }, onLayout] = useMeasuredSize();
  const look = STRIP[compact ? 'compact' : 'full'];
  const place = { width, compact };
  const strip = { height: look.height };
  if (width <= 0) return <View onLayout={onLayout} style={strip} />;

  const dots = muscleMassPoints(points, group, axis, place);
  const last = dots.at(-1);
  const xs = points.map(point => pointX(point, axis, width));
  const chosen = !compact && pair !== null && pair >= 1 ? [pair - 1, pair] : [];
  const [from = 0, to = 0] = chosen.map(index => xs[index] ?? 0);
  return (
    <View onLayout={onLayout} style={strip}>
      <Svg width={width} height={look.height} aria-hidden>
        {chosen.length > 0 && (
          <Rect
            x={from - 4}
            width={Math.max(4, to - from + 8)}
            height={look.height}
            fill={colors.panelSoft}
          />
        )}
        {stripBars(volumes ?? [], axis, place).map(bar => (
          <Rect key={bar.x} {...bar} rx={1.5} fill={colors.volumeSteps[2]} />
        ))}
        <Line
          x2={width}
          y1={look.height - 0.5}
          y2={look.height - 0.5}
          stroke={colors.border}
          strokeWidth={1}
        />
        {last && (
          <Line
            x1={last.x}
            x2={width - 6}
            y1={last.y}
            y2={last.y}
            stroke={colors.faint}
            strokeWidth={1.5}
            strokeDasharray={[3, 3]}
          />
        )}
        {dots.length > 1 && (
          <Polyline
            points={dots.map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`).join(' ')}
            fill="none"
            stroke={colors.text}
            strokeWidth={look.line}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        )}
        {!compact &&
          dots.map(({ x, y, index }) => (
            <Circle
              key={index}
              cx={x}
              cy={y}
              r={chosen.includes(index) ? 3.5 : 2.5}
              fill={colors.text}
              stroke={colors.background}
              strokeWidth={1.5}
            />
          ))}
      </Svg>
      {dots
        .filter(({ index }) => chosen.includes(index))
        .map(dot => (
          <Mass key={dot.index} dot={dot} earlier={dot.index !== pair} />
        ))}
      {!compact &&
        onPick &&
        points.slice(1).map(({ m }, before) => (
          <Pressable
            key={m.id}
            accessibilityLabel={`Сравнить замеры ${dateOf(points[before]?.m.measured_on ?? '')} и ${dateOf(m.measured_on)}`}
            aria-selected={pair === before + 1}
            pressedLook="none"
            onPress={() => onPick(before + 1)}
            style={[
              styles.target,
              {
                left: xs[before],
                width: Math.max(12, (xs[before + 1] ?? 0) - (xs[before] ?? 0)),
              },
            ]}
          />
        ))}
    </View>
  );
});

/** The value of a chosen point, on the side where the line doesn't run. */
function Mass({ dot, earlier }: { dot: StripDot; earlier: boolean }) {
  const { colors } = useTheme();
  const top = dot.y < 20 ? dot.y + 4 : dot.y - 17;
  const left = earlier ? Math.max(0, dot.x - MASS_WIDTH + 6) : dot.x - 6;
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      numberOfLines={1}
      style={[
        styles.mass,
        tabular,
        { top, left, color: colors.text, textAlign: earlier && left > 0 ? 'right' : 'left' },
      ]}
    >
      {fixedWeight(dot.mass)}
    </Text>
  );
}

const MASS_WIDTH = 36;

const styles = StyleSheet.create({
  target: { position: 'absolute', top: 0, bottom: 0 },
  mass: { position: 'absolute', width: MASS_WIDTH, ...face('bold', 10, 13) },
});
