import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useSvgId } from '@/foundation/ui/useSvgId';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { ICE, type MarkedWeek, ringNumber, ringParts } from '@/workout-ui/progress/markShapes';

const STROKE = 3.4;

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
export function GoalRing({
  week,
  goal,
  size,
  strokeWidth = STROKE,
  number = '',
  numberColor,
}: GoalRingProps) {
  const { colors } = useTheme();
  return (
    <Ring
      week={week}
      goal={goal}
      size={size}
      strokeWidth={strokeWidth}
      number={number}
      numberColor={numberColor ?? colors.text}
      fine={size <= 24}
      crystal={number === ''}
    />
  );
}

/** The "rings" look of the streak, with its own number. */
export const WeekRing = memo(function WeekRing({
  week,
  goal,
  size = 22,
}: WeekProps & { size?: number }) {
  const { colors } = useTheme();
  return (
    <Ring
      week={week}
      goal={goal}
      size={size}
      strokeWidth={STROKE}
      number={ringNumber(week, goal)}
      numberColor={week.broke === undefined ? colors.text : colors.worse}
      fine
      crystal
    />
  );
});

interface RingProps extends Required<GoalRingProps> {
  /** Draws the small lights of an icy ring. */
  fine: boolean;
  crystal: boolean;
}

function Ring({ week, goal, size, strokeWidth, number, numberColor, fine, crystal }: RingProps) {
  const { colors } = useTheme();
  const frost = useSvgId('frost');
  const parts = ringParts(week, goal);
  const line = { fill: 'none', strokeWidth };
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
        {parts.track ? <Path {...line} d={parts.track} stroke={colors.border} /> : null}
        {parts.grey ? <Path {...line} d={parts.grey} stroke={colors.controlBorder} /> : null}
        {parts.teal ? <Path {...line} d={parts.teal} stroke={colors.done} /> : null}
        {parts.frostDim ? <Path {...line} d={parts.frostDim} stroke={ICE.ringDim} /> : null}
        {parts.frost ? <Path {...line} d={parts.frost} stroke={`url(#${frost})`} /> : null}
        {fine && parts.facets ? (
          <>
            <Path {...detail} d={parts.facets} stroke={ICE.facets} strokeWidth={0.45} />
            <Path {...detail} d={parts.glint} stroke={ICE.glint} strokeWidth={0.8} />
          </>
        ) : null}
        {crystal && parts.crystal ? (
          <Path {...detail} d={parts.crystal} stroke={ICE.crystal} strokeWidth={0.75} />
        ) : null}
      </Svg>
      {number ? (
        <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.ring]}>
          <Text
            maxFontSizeMultiplier={1.2}
            style={[styles.number, tabular, { color: numberColor }]}
          >
            {number}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { alignItems: 'center', justifyContent: 'center' },
  number: face('heavy', 10),
});
