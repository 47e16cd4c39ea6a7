import { type ReactNode, useEffect, useState } from 'react';
import { PanResponder, StyleSheet, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { motionMs } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { isMouseOnControl } from '@/workout-ui/set/rowPointer';
import { removesRow, startsSwipe } from '@/workout-ui/set/swipeRule';
import { MenuGlyph } from '@/workout-ui/sheets/MenuGlyph';

const UNMEASURED = 320;
const OUT_MS = 160;
const REFUSED_MS = 400;
const BACK = { stiffness: 300, damping: 30, mass: 1, overshootClamping: true };

interface SwipeAwayProps {
  enabled: boolean;
  onRemove: () => void;
  onLayoutY?: (y: number) => void;
  children: ReactNode;
}

/** A row that a finger pushes out to the left. */
export function SwipeAway({ enabled, onRemove, onLayoutY, children }: SwipeAwayProps) {
  const { colors, radius } = useTheme();
  const reduceMotion = useReduceMotion();
  const offset = useSharedValue(0);
  const [swiped, setSwiped] = useState(false);
  const [swipe] = useState(() => createSwipe(offset, setSwiped));
  useEffect(() => swipe.update({ enabled, onRemove, reduceMotion }));

  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => {
        swipe.update({ width: layout.width });
        onLayoutY?.(layout.y);
      }}
      style={[styles.frame, { borderRadius: radius.md }]}
    >
      {swiped && (
        <View
          aria-hidden
          importantForAccessibility="no-hide-descendants"
          style={[StyleSheet.absoluteFill, styles.band, { backgroundColor: colors.dangerFill }]}
        >
          <View style={styles.bin}>
            <MenuGlyph icon="remove" color={colors.onDanger} size={22} />
          </View>
        </View>
      )}
      <Animated.View
        {...swipe.handlers}
        style={[styles.row, swiped && { backgroundColor: colors.panel }, moved]}
      >
        {children}
      </Animated.View>
    </View>
  );
}

interface Swipe {
  enabled: boolean;
  onRemove: () => void;
  reduceMotion: boolean;
  width: number;
}

function createSwipe(offset: SharedValue<number>, show: (swiped: boolean) => void) {
  const now: Swipe = {
    enabled: false,
    onRemove: () => undefined,
    reduceMotion: false,
    width: UNMEASURED,
  };
  const hide = () => show(false);

  function back() {
    if (now.reduceMotion) {
      offset.set(0);
      hide();
      return;
    }
    offset.set(
      withSpring(0, BACK, finished => {
        if (finished) scheduleOnRN(hide);
      }),
    );
  }

  function leave() {
    const duration = motionMs(OUT_MS, now.reduceMotion);
    offset.set(duration ? withTiming(-now.width, { duration }) : -now.width);
    setTimeout(() => {
      now.onRemove();
      // The row comes back if it is still there, because the caller may have refused to remove the
      // set.
      setTimeout(back, REFUSED_MS);
    }, duration);
  }

  const { panHandlers: handlers } = PanResponder.create({
    onMoveShouldSetPanResponderCapture: (event, { dx, dy }) =>
      now.enabled && startsSwipe(dx, dy) && !isMouseOnControl(event),
    onPanResponderGrant: () => show(true),
    onPanResponderMove: (_, { dx }) => offset.set(Math.min(0, dx)),
    onPanResponderRelease: (_, { dx, vx }) => (removesRow(dx, vx, now.width) ? leave() : back()),
    onPanResponderTerminate: back,
    onPanResponderTerminationRequest: () => false,
    onShouldBlockNativeResponder: () => true,
  });
  return { handlers, update: (next: Partial<Swipe>) => void Object.assign(now, next) };
}

const styles = StyleSheet.create({
  frame: { marginTop: 2, overflow: 'hidden' },
  // A little smaller than the row, whose rounded edge would let it shine through.
  band: { margin: 1, borderRadius: 13, alignItems: 'flex-end', justifyContent: 'center' },
  bin: { width: 92, alignItems: 'center' },
  // Lets the browser go on scrolling the page up and down.
  row: { touchAction: 'pan-y' } as object,
});
