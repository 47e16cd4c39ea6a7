import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';
import { scheduleOnRN } from 'react-native-worklets';

import { useTheme } from '@/foundation/theme/useTheme';
import { WHOLE_ICON } from '@/foundation/ui/icons/LineIcon';
import { circle } from '@/workout-ui/plateState';

const FLASH = { duration: 600, easing: Easing.bezier(0, 0, 0.58, 1) };
const DELAY = 300;

/** A ring that leaves the plate which has become full. */
export function PlateFlash({ size, onEnd }: { size: number; onEnd: () => void }) {
  const { colors } = useTheme();
  const ring = useSharedValue(0);
  useEffect(() => {
    const leaving = withTiming(1, FLASH, finished => {
      if (finished) scheduleOnRN(onEnd);
    });
    ring.set(withDelay(DELAY, leaving));
  }, [ring, onEnd]);

  const flashed = useAnimatedStyle(() => {
    const progress = ring.get();
    return {
      opacity: progress > 0 ? 0.9 * (1 - progress) : 0,
      transform: [{ scale: 0.95 + 0.65 * progress }],
    };
  });
  return (
    <Animated.View pointerEvents="none" style={[styles.over, flashed]}>
      <Svg width={size} height={size} viewBox="-12 -12 24 24" style={WHOLE_ICON}>
        <Path d={circle(11)} fill="none" stroke={colors.done} strokeWidth={1.6} />
      </Svg>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ over: { position: 'absolute', top: 0, left: 0 } });
