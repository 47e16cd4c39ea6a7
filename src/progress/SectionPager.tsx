import { Children, type ReactNode, useCallback } from 'react';
import { Platform, ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import type { PageDrag } from '@/foundation/pageSwipe';
import { useReduceMotion } from '@/foundation/settings/useA11y';
import { motionMs } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { PullToRefresh } from '@/foundation/ui/PullToRefresh';
import { usePageSwipe } from '@/foundation/usePageSwipe';
import { usePullRefresh } from '@/foundation/usePullRefresh';
import { useSwipeFrame } from '@/foundation/useSwipeFrame';
import { pagerPosition, PROGRESS_SECTIONS, settledPage } from '@/progress/sections';

const SLIDE_MS = 240;
const ACTIVATION = 16;

export function useSlideMs(): number {
  return motionMs(SLIDE_MS, useReduceMotion());
}

export function slideAnimation(page: number, duration: number) {
  'worklet';
  return withTiming(page, { duration, easing: Easing.inOut(Easing.quad) });
}

interface SectionPagerProps {
  /** 0 at the first page; the tabs above follow it too. */
  position: SharedValue<number>;
  /** On every release, also when no page has turned. Must stay the same function. */
  onSwipe: (page: number) => void;
  /** The pages. */
  children: ReactNode;
}

/** The sections side by side; they follow the finger. */
export function SectionPager({ position, onSwipe, children }: SectionPagerProps) {
  const duration = useSlideMs();
  const still = useReduceMotion();
  const { screenOnly } = useTheme();
  const { frame, markSwipe } = useSwipeFrame();
  const onStart = useCallback(() => {
    'worklet';
    scheduleOnRN(markSwipe);
  }, [markSwipe]);
  const follow = useCallback(
    (drag: PageDrag) => {
      'worklet';
      return pagerPosition(drag, still);
    },
    [still],
  );
  const onRelease = useCallback(
    (drag: PageDrag) => {
      'worklet';
      const page = settledPage(drag);
      position.set(slideAnimation(page, duration));
      scheduleOnRN(onSwipe, page);
    },
    [position, duration, onSwipe],
  );
  const swipe = { position, activation: ACTIVATION, onStart, follow, onRelease };
  const { gesture, width, onLayout } = usePageSwipe(swipe);
  const shifted = useAnimatedStyle(() => ({
    transform: [{ translateX: -position.get() * width.get() }],
  }));
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <View ref={frame} collapsable={false} onLayout={onLayout} style={styles.frame}>
        <Animated.View style={[styles.pages, shifted, screenOnly && styles.onPaper]}>
          {Children.map(children, (page, index) => (
            <Place index={index} position={position}>
              {page}
            </Place>
          ))}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

interface PlaceProps {
  index: number;
  position: SharedValue<number>;
  children: ReactNode;
}

const inBrowser = Platform.OS === 'web';

/** In a browser a page outside the frame is hidden, because the keyboard could walk into it. */
function Place({ index, position, children }: PlaceProps) {
  const seen = useAnimatedStyle(() => {
    if (!inBrowser) return {};
    const isAway = Math.abs(position.get() - index) >= 1;
    // Not "visible", because the whole section may be out of sight.
    return { visibility: isAway ? 'hidden' : 'inherit' } as unknown as ViewStyle;
  });
  return <Animated.View style={[styles.page, seen]}>{children}</Animated.View>;
}

interface PageProps {
  /** True for the open page, the only one that a screen reader finds. */
  active: boolean;
  /** Free at both sides. */
  pad: number;
  onRefresh: () => unknown;
  children: ReactNode;
}

/** One section of the progress. */
export function Page({ active, pad, onRefresh, children }: PageProps) {
  const { colors } = useTheme();
  const refresh = usePullRefresh(onRefresh);
  return (
    <View
      aria-hidden={!active}
      importantForAccessibility={active ? 'auto' : 'no-hide-descendants'}
      style={styles.page}
    >
      <ScrollView
        // A phone would use up the first tap in a sheet of this page to hide the keyboard.
        keyboardShouldPersistTaps="handled"
        refreshControl={
          <PullToRefresh {...refresh} colors={[colors.muted]} tintColor={colors.muted} />
        }
        contentContainerStyle={[styles.content, { paddingHorizontal: pad }]}
      >
        {children}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  // A browser scrolls a hidden overflow sideways to show what is focused while the pages slide.
  frame: { flex: 1, overflow: inBrowser ? ('clip' as 'hidden') : 'hidden' },
  pages: { flex: 1, width: `${100 * PROGRESS_SECTIONS.length}%`, flexDirection: 'row' },
  // Neither as wide as all pages nor shifted: only the open one is printed.
  onPaper: { display: 'contents' },
  page: { flex: 1, minWidth: 0 },
  content: { paddingTop: 14, paddingBottom: 40, gap: 10 },
});
