import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { centred, face } from '@/foundation/theme/face';
import { inactiveColor } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useSvgId } from '@/foundation/ui/useSvgId';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import Svg, { Defs, LinearGradient, Path, Stop } from '@/platform/svg';
import { ICE, type MarkedWeek, ringNumber, ringParts } from '@/workout-ui/progress/markShapes';

export interface WeekProps {
  week: MarkedWeek;
  goal: number;
}

interface GoalRingProps extends WeekProps {
  size: number;
  strokeWidth?: number;
  number?: string;
  numberColor?: string;
}

/** A week as a ring with one sector for each workout of its goal. */
export function GoalRing(props: GoalRingProps) {
  const { week, goal, size, strokeWidth = 3.4, number = '', numberColor } = props;
  const theme = useTheme();
  const { colors } = theme;
  const frost = useSvgId('frost');
  const parts = ringParts(week, goal);
  const sectors = [
    [parts.track, inactiveColor(theme)],
    [parts.grey, colors.controlBorder],
    [parts.teal, colors.done],
    [parts.frostDim, ICE.ringDim],
    [parts.frost, `url(#${frost})`],
  ].filter(([path]) => path);
  const detail = { fill: 'none', strokeLinecap: 'round' } as const;
  return (
    <View style={[styles.ring, { width: size, height: size }]}>
      <Svg width={size} height={size} viewBox="0 0 24 24">
        {week.frozen && (
          <Defs>
            <LinearGradient id={frost} gradientUnits="userSpaceOnUse" x1={4} y1={3} x2={20} y2={21}>
              <Stop offset={0} stopColor={ICE.ring[0]} />
              <Stop offset={0.5} stopColor={ICE.ring[1]} />
              <Stop offset={1} stopColor={ICE.ring[2]} />
            </LinearGradient>
          </Defs>
        )}
        {sectors.map(([path, stroke]) => (
          <Path key={path} d={path} fill="none" stroke={stroke} strokeWidth={strokeWidth} />
        ))}
        {week.frozen && size <= 24 && (
          <>
            <Path {...detail} d={parts.facets} stroke={ICE.facets} strokeWidth={0.45} />
            <Path {...detail} d={parts.glint} stroke={ICE.glint} strokeWidth={0.8} />
          </>
        )}
        {week.frozen && !number && (
          <Path {...detail} d={parts.crystal} stroke={ICE.crystal} strokeWidth={0.75} />
        )}
      </Svg>
      {number !== '' && (
        <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.ring]}>
          <Text
            maxFontSizeMultiplier={1.2}
            style={[styles.number, tabular, { color: numberColor ?? colors.text }]}
          >
            {number}
          </Text>
        </View>
      )}
    </View>
  );
}

/** The "rings" look of the streak, with its own number. */
export const WeekRing = memo(function WeekRing({
  size = 22,
  ...marked
}: WeekProps & { size?: number }) {
  const { colors } = useTheme();
  return (
    <GoalRing
      {...marked}
      size={size}
      number={ringNumber(marked.week, marked.goal)}
      numberColor={marked.week.broke === undefined ? colors.text : colors.worse}
    />
  );
});

const styles = StyleSheet.create({
  ring: centred,
  number: face('heavy', 10),
});
