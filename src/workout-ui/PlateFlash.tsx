import { StyleSheet } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useTheme } from '@/foundation/theme/useTheme';
import { NO_SHRINK_STYLE } from '@/foundation/ui/icons/LineIcon';
import Svg, { Path } from '@/platform/svg';
import { circlePath } from '@/workout-ui/plateState';

/** A ring that leaves the plate which has become full; another `key` lets it leave again. */
export function PlateFlash({ size, onEnd }: { size: number; onEnd: () => void }) {
  const { colors } = useTheme();
  return (
    <Animated.View pointerEvents="none" style={styles.ring} onCSSAnimationEnd={onEnd}>
      <Svg width={size} height={size} viewBox="-12 -12 24 24" style={NO_SHRINK_STYLE}>
        <Path d={circlePath(11)} fill="none" stroke={colors.done} strokeWidth={1.6} />
      </Svg>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  ring: {
    position: 'absolute',
    top: 0,
    left: 0,
    // Unseen before and after.
    opacity: 0,
    animationName: css.keyframes({
      from: { opacity: 0.9, transform: [{ scale: 0.95 }] },
      to: { opacity: 0, transform: [{ scale: 1.6 }] },
    }),
    animationDelay: 300,
    animationDuration: 600,
    animationTimingFunction: 'ease-out',
  },
});
