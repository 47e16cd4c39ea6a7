import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { readAsProps } from '@/platform/accessibility';

interface LiftedCardProps {
  y: SharedValue<number>;
  raised: SharedValue<number>;
  left: number;
  right: number;
  label: string;
  onHeight: (height: number) => void;
  children: ReactNode;
}

/** The card that the user holds. */
export function LiftedCard({ y, raised, left, right, label, onHeight, children }: LiftedCardProps) {
  const { colors, radius } = useTheme();
  const tilt = useReduceMotion() ? 0 : 1;
  // At the layer's very edge there is hardly room to grow: its border would be cut off.
  const growth = right > 0 ? 0.03 : 0.01;
  const moved = useAnimatedStyle(() => ({
    transform: [
      { translateY: y.get() },
      { scale: 1 + growth * tilt * raised.get() },
      { rotate: `${-1.2 * tilt * raised.get()}deg` },
    ],
  }));
  return (
    <Animated.View
      {...readAsProps(label)}
      accessibilityLiveRegion="polite"
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={[
        styles.card,
        { left, right, backgroundColor: colors.panel, borderColor: colors.now },
        { borderRadius: radius.lg, transformOrigin: right > 0 ? 'center' : 'right' },
        moved,
      ]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    top: 0,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 2,
    boxShadow: '0 10px 28px rgba(0, 0, 0, 0.32)',
  },
});
