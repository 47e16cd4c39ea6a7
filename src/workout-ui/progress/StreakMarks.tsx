/*
 * Draws weeks of a streak, and the sets of an exercise, as small SVG marks. The shapes come from
 * `markShapes` as path strings, empty where a layer does not apply; the code here picks colours
 * and leaves empty layers out. `GoalRing` and `WeekRing` settle the options and hand over to
 * `Ring`, which does the drawing. `WeekMark` switches between that ring and a number above a
 * barbell.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';

import type { AppSettings } from '@/foundation/settings/appSettings';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useSvgId } from '@/foundation/ui/useSvgId';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import {
  barNumber,
  barParts,
  ICE,
  type MarkedWeek,
  ringNumber,
  ringParts,
  ringSectors,
} from '@/workout-ui/progress/markShapes';

/**
 * In units of the 24 by 24 box, so it scales with the mark: at size 48 the stroke is 6.8 wide.
 * Around the radius of 9 it reaches 10.7 from the centre, still inside the box.
 */
const STROKE = 3.4;

interface WeekProps {
  week: MarkedWeek;
  goal: number;
}

interface GoalRingProps extends WeekProps {
  size: number;
  strokeWidth?: number;
  /**
   * Empty means no number, which frees the middle of the ring for the ice crystal of a frozen
   * week.
   */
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
  // The lights of the ice are kept for rings up to 24 in size, and the crystal gives way to a
  // number, as both stand in the centre.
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
  // A week that broke a run shows its count in the `worse` colour. That count may be "0", which is
  // still drawn, since `Ring` tests for an empty string and not for a number.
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

/**
 * Required, so the callers settle every default and `Ring` has none of its own.
 */
interface RingProps extends Required<GoalRingProps> {
  /** Draws the small lights of an icy ring. */
  fine: boolean;
  crystal: boolean;
}

function Ring({ week, goal, size, strokeWidth, number, numberColor, fine, crystal }: RingProps) {
  const { colors } = useTheme();
  const frost = useSvgId('frost');
  // A frozen week with 1 of 3 workouts gives one `frost` sector and two `frostDim` ones, and
  // leaves the teal, grey and track layers empty.
  const parts = ringParts(week, goal);
  // Sectors keep the default flat ends. A gap of 24 degrees is about 3.8 long at radius 9, and
  // round ends of this stroke would take 3.4 of it.
  const line = { fill: 'none', strokeWidth };
  const detail = { fill: 'none', strokeLinecap: 'round' } as const;
  // The frost gradient uses the coordinates of the box, not the bounds of the path. A lone sector
  // thus shows its part of the sweep across the ring instead of squeezing all three colours into
  // itself.
  return (
    <View style={[styles.mark, { width: size, height: size }]}>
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
        <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.mark]}>
          <Text
            maxFontSizeMultiplier={1.2}
            style={[styles.ringNumber, tabular, { color: numberColor }]}
          >
            {number}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/** The "bars" look: an upright barbell with one plate for each workout. */
export const WeekBarbell = memo(function WeekBarbell({ week, goal }: WeekProps) {
  const { colors } = useTheme();
  // One id serves two gradients, told apart by the suffixes `b` for the plates and `c` for the
  // snow cap. Each fill must use the same suffix as its definition.
  const id = useSvgId('bar');
  const { frozen } = week;
  const parts = barParts(week, goal);
  // Workouts of a week that neither counted nor is still running turn grey. Frozen weeks do not
  // use this colour, as `barParts` puts their plates into `iced` and leaves `loaded` empty.
  const loaded = week.counted || week.inProgress ? colors.done : colors.controlBorder;
  // Later paths cover earlier ones: the bar lies at the bottom, then the plates, and the glaze and
  // snow cap come last. Changing the order would hide the snow behind the plates.
  return (
    <Svg width={23} height={36} viewBox="0 0 23 36">
      {frozen && (
        <Defs>
          <LinearGradient id={`${id}b`} gradientUnits="userSpaceOnUse" x1={2} y1={0} x2={21} y2={0}>
            <Stop offset={0} stopColor={ICE.bar[0]} />
            <Stop offset={0.55} stopColor={ICE.bar[1]} />
            <Stop offset={1} stopColor={ICE.bar[2]} />
          </LinearGradient>
          <LinearGradient id={`${id}c`} x1="0%" y1="0%" x2="0%" y2="100%">
            <Stop offset={0} stopColor={ICE.cap[0]} />
            <Stop offset={1} stopColor={ICE.cap[1]} />
          </LinearGradient>
        </Defs>
      )}
      <Path d={parts.shaft} fill={frozen ? ICE.shaft : colors.controlBorder} />
      <Path d={parts.sleeve} fill={frozen ? ICE.sleeve : colors.faint} />
      <Path d={parts.collar} fill={frozen ? ICE.collar : colors.muted} />
      {parts.slots ? <Path d={parts.slots} fill={colors.border} /> : null}
      {parts.next ? (
        <Path d={parts.next} fill={colors.border} stroke={colors.muted} strokeWidth={0.9} />
      ) : null}
      {parts.loaded ? <Path d={parts.loaded} fill={loaded} /> : null}
      {frozen && (
        <>
          <Path d={parts.iceSlots} fill={ICE.slots} />
          <Path d={parts.iced} fill={`url(#${id}b)`} />
          <Path d={parts.glaze} fill={ICE.glaze} />
          <Path d={parts.cap} fill={`url(#${id}c)`} />
          <Path
            d={parts.capGlint}
            fill="none"
            stroke={ICE.capGlint}
            strokeWidth={0.6}
            strokeLinecap="round"
          />
        </>
      )}
    </Svg>
  );
});

/** A week in the look that the user has chosen. */
export function WeekMark({ look, week, goal }: WeekProps & { look: AppSettings['streakLook'] }) {
  const { colors } = useTheme();
  // Any look other than "bars" falls back to the ring.
  if (look !== 'bars') return <WeekRing week={week} goal={goal} />;
  // The text is rendered even when `barNumber` returns nothing. Its fixed height keeps barbells
  // level in a row where just some weeks have a number.
  return (
    <View style={styles.mark}>
      <Text
        allowFontScaling={false}
        style={[
          styles.barNumber,
          tabular,
          { color: week.broke === undefined ? colors.text : colors.worse },
        ]}
      >
        {barNumber(week, goal)}
      </Text>
      <WeekBarbell week={week} goal={goal} />
    </View>
  );
}

interface SetsRingProps {
  done: number;
  total: number;
  color: string;
  size: number;
}

export const SetsRing = memo(function SetsRing({ done, total, color, size }: SetsRingProps) {
  const { colors } = useTheme();
  // Capped so that a fifth set of four does not ask for a sector outside the ring.
  const full = Math.min(done, total);
  // Up to four sectors keep the full 24 degrees; eight get 12. With a fixed gap, 15 sectors of 24
  // degrees would vanish. A single set has no gap and closes the circle.
  const gap = total > 1 ? Math.min(24, 96 / total) : 0;
  // The two calls split the ring at `full`, so no sector is drawn twice. With a total of 0 both
  // ranges are empty and nothing is drawn.
  const rest = ringSectors(full, total, total, gap);
  const loaded = ringSectors(0, full, total, gap);
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      {rest ? <Path d={rest} fill="none" stroke={colors.border} strokeWidth={STROKE} /> : null}
      {loaded ? <Path d={loaded} fill="none" stroke={color} strokeWidth={STROKE} /> : null}
    </Svg>
  );
});

const styles = StyleSheet.create({
  mark: { alignItems: 'center', justifyContent: 'center' },
  ringNumber: face('heavy', 10),
  barNumber: { height: 13, ...face('heavy', 11, 13) },
});
