import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { motionMs } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';

interface ToggleProps {
  value: boolean;
  onChange: (next: boolean) => void;
  /** What a screen reader calls the switch. */
  label: string;
  activeColor?: string;
}

const TRACK_WIDTH = 50;
const TRACK_HEIGHT = 30;

export function Toggle({ value, onChange, label, activeColor }: ToggleProps) {
  const { colors, contrast } = useTheme();
  const duration = motionMs(160, useReduceMotion());
  const high = contrast === 'high';
  const thumb = high ? 22 : 24;
  const border = high ? 2 : 0;
  const inset = (TRACK_HEIGHT - thumb) / 2;

  const on = high ? colors.text : (activeColor ?? colors.accent);
  const off = high ? 'transparent' : colors.controlBorder;
  const track = value ? on : off;

  return (
    <Pressable
      pressedLook="none"
      accessibilityRole="switch"
      accessibilityLabel={label}
      aria-checked={value}
      onPress={() => onChange(!value)}
      style={styles.touch}
    >
      <Animated.View
        style={[
          styles.track,
          { backgroundColor: track, borderWidth: border, borderColor: colors.text },
          { transitionProperty: 'backgroundColor', transitionDuration: duration },
        ]}
      >
        <Animated.View
          style={[
            {
              width: thumb,
              height: thumb,
              borderRadius: thumb / 2,
              top: inset - border,
              left: inset - border,
              transform: [{ translateX: value ? TRACK_WIDTH - thumb - 2 * inset : 0 }],
            },
            high
              ? { backgroundColor: value ? colors.background : colors.text }
              : {
                  backgroundColor: colors.panel,
                  borderColor: track,
                  borderWidth: StyleSheet.hairlineWidth,
                },
            { transitionProperty: 'transform', transitionDuration: duration },
          ]}
        />
      </Animated.View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Part of the control itself: a browser knows no touch area beyond it.
  touch: { padding: 8, margin: -8, borderRadius: 23 },
  track: { width: TRACK_WIDTH, height: TRACK_HEIGHT, borderRadius: TRACK_HEIGHT / 2 },
});
