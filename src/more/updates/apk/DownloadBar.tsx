/*
 * Draws a thin track whose filled part shows a known percent by its width, or slides to and fro
 * while the percent is unknown. Screen readers get the same number, and get no current value when
 * there is none.
 */
import { type ColorValue, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';

import { useTheme } from '@/foundation/theme/useTheme';

interface DownloadBarProps {
  /** What a screen reader calls it. */
  label: string;
  /** Whole, from 0 to 100; without it the bar only shows that something goes on. */
  percent: number | undefined;
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
}

export function DownloadBar({ label, percent, color, style }: DownloadBarProps) {
  const { colors, contrast } = useTheme();
  const fill = { backgroundColor: color ?? colors.primaryButton };
  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={[
        styles.track,
        { backgroundColor: contrast === 'high' ? colors.selectedFill : colors.border },
        style,
      ]}
    >
      {percent === undefined ? (
        <Animated.View style={[styles.fill, styles.sliding, fill]} />
      ) : (
        <View style={[styles.fill, fill, { width: `${percent}%` }]} />
      )}
    </View>
  );
}

/**
 * The sliding piece is 26% wide and its left edge stops at 74%, so 26 + 74 = 100 and it ends flush
 * with the track. `alternate` sends it back instead of letting it jump to the start.
 */
const styles = StyleSheet.create({
  track: { height: 6, borderRadius: 3, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 3 },
  sliding: {
    width: '26%',
    animationName: { from: { left: '0%' }, to: { left: '74%' } },
    animationDuration: 1000,
    animationIterationCount: 'infinite',
    animationDirection: 'alternate',
  },
});
