import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { SHEET_CLOSED_OFFSET } from '@/foundation/ui/sheet/useSheetDrag';

interface SheetScrimProps {
  visible: boolean;
  left: number;
  offset: SharedValue<number>;
  onPress: () => void;
}

/**
 * The dark ground behind a sheet. It fades while the window slides, because otherwise it would be
 * seen climbing up the screen.
 */
export function SheetScrim({ visible, left, offset, onPress }: SheetScrimProps) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const shade = useSharedValue(reduceMotion ? 1 : 0);

  useEffect(() => {
    if (reduceMotion) shade.set(1);
    else if (visible) shade.set(withDelay(90, withTiming(1, { duration: 180 })));
    else shade.set(withTiming(0, { duration: 120 }));
  }, [visible, reduceMotion, shade]);

  const faded = useAnimatedStyle(() => ({
    opacity: shade.get() * interpolate(offset.get(), [0, SHEET_CLOSED_OFFSET], [1, 0], 'clamp'),
  }));

  return (
    <Animated.View style={[styles.scrim, { left, backgroundColor: colors.scrim }, faded]}>
      <Pressable
        pressedLook="none"
        // Its ring would lie outside the window; by keyboard, Esc closes.
        tabIndex={-1}
        accessibilityLabel="Закрыть"
        onPress={onPress}
        style={styles.fill}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // Reaches above the window, so that it has no upper edge while the window is still on its way.
  scrim: { position: 'absolute', top: '-100%', right: 0, bottom: 0 },
  fill: { flex: 1 },
});
