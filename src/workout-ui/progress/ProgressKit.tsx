/*
 * Holds small pieces shared by screens: a card for empty states, a row of tabs, a header with a
 * way back and a flame with a gradient. They do not depend on each other. The tabs have the most
 * moving parts: each tab reports its layout, the places are stored by index, and once all are
 * known a single line follows the pager. Until then, or without a pager, the selected tab shows
 * its own bottom border.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';

import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { TopBar } from '@/foundation/ui/TopBar';
import { useSvgId } from '@/foundation/ui/useSvgId';
import { useGoBack } from '@/foundation/useGoBack';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

export function EmptyCard({ title, body }: { title: string; body: string }) {
  const text = useProgressStyles();
  return (
    <View style={[text.panel, styles.empty]}>
      <Text style={text.title}>{title}</Text>
      <Text style={text.body}>{body}</Text>
    </View>
  );
}

/**
 * Left edge and width of a tab within the row, which is also the parent of the sliding line, so
 * the numbers can be used there unchanged.
 */
interface TabPlace {
  x: number;
  width: number;
}

interface UnderlineTabsProps<Id extends string> {
  items: readonly { id: Id; label: string }[];
  /**
   * The parent owns the selection; a press just reports the id through `onChange`.
   */
  value: Id;
  onChange: (id: Id) => void;
  size?: number;
  /** Of the pager under the tabs: the line then follows the finger. */
  position?: SharedValue<number>;
  accessibilityLabel?: string;
}

export function UnderlineTabs<Id extends string>({
  items,
  value,
  onChange,
  size = 15,
  position,
  accessibilityLabel,
}: UnderlineTabsProps<Id>) {
  const { colors } = useTheme();
  const [measured, setMeasured] = useState<readonly (TabPlace | undefined)[]>([]);
  // An unmeasured tab yields an empty array, which `flatMap` drops. With two of three tabs
  // measured the length is 2, so `slides` stays false and the line cannot run over wrong places.
  const places = items.flatMap((_, index) => measured[index] ?? []);
  const slides = position !== undefined && places.length === items.length;

  // Several tabs can report before the next render, so each update builds on the latest state and
  // not on `measured` from this render.
  const measure = (index: number, { x, width }: TabPlace) =>
    setMeasured(known => {
      // Returning the same array lets React skip a render when the layout has not changed.
      if (known[index]?.x === x && known[index]?.width === width) return known;
      return items.map((_, at) => (at === index ? { x, width } : known[at]));
    });

  return (
    <View
      accessibilityRole="tablist"
      accessibilityLabel={accessibilityLabel}
      style={[styles.tabs, { gap: size >= 15 ? 18 : 16 }]}
    >
      {items.map(({ id, label }, index) => {
        // The label colour follows `value`, while the line follows `position`, so during a swipe
        // the two can differ. An unselected border turns transparent but keeps its width, so the
        // row does not change height.
        const selected = id === value;
        return (
          <Pressable
            pressedLook="none"
            key={id}
            accessibilityRole="tab"
            aria-selected={selected}
            hitSlop={8}
            onPress={() => onChange(id)}
            onLayout={position && (({ nativeEvent }) => measure(index, nativeEvent.layout))}
            style={[
              styles.tab,
              {
                paddingBottom: size >= 15 ? 6 : 4,
                borderBottomColor: selected && !slides ? colors.text : 'transparent',
              },
            ]}
          >
            <Text
              style={[
                styles.tabLabel,
                { fontSize: size, color: selected ? colors.text : colors.faint },
              ]}
            >
              {label}
            </Text>
          </Pressable>
        );
      })}
      {slides && <SlidingLine position={position} places={places} />}
    </View>
  );
}

function SlidingLine({ position, places }: { position: SharedValue<number>; places: TabPlace[] }) {
  const { colors } = useTheme();
  // Page indexes are the input range: position 0 is the first tab and 1 the second.
  const tabs = places.map((_, index) => index);
  const lefts = places.map(place => place.x);
  const widths = places.map(place => place.width);
  const place = useAnimatedStyle(() => {
    // `interpolate` needs at least two values in its ranges, so a single tab gives its place
    // directly.
    if (tabs.length < 2) return { left: lefts[0] ?? 0, width: widths[0] ?? 0 };
    // Reading the shared value here ties the style to it, so the line moves without a React
    // render. For lefts 0 and 80 and widths 60 and 40, position 0.5 gives left 40 and width 50.
    // Clamping holds the line at the outer tabs when the pager is pulled past its ends.
    const at = position.get();
    return {
      left: interpolate(at, tabs, lefts, Extrapolation.CLAMP),
      width: interpolate(at, tabs, widths, Extrapolation.CLAMP),
    };
  });
  return (
    <Animated.View
      pointerEvents="none"
      style={[styles.line, { backgroundColor: colors.text }, place]}
    />
  );
}

interface BackHeaderProps {
  /** Where back leads to. */
  backLabel: string;
  title?: string;
  onBack?: () => void;
  right?: ReactNode;
}

/** Of a pushed screen. Opened from a link, it has nothing behind it and leads to the progress. */
export function BackHeader({ backLabel, title, onBack, right }: BackHeaderProps) {
  // The hook runs even when `onBack` replaces its result, because hooks must be called in the same
  // order on each render.
  const back = useGoBack('/dashboard');
  return <TopBar back={backLabel} title={title} right={right} onBack={onBack ?? back} />;
}

interface FlameProps {
  width?: number;
  height?: number;
  from?: string;
  to?: string;
}

/**
 * The gradient rises from the bottom, so `from` colours the base and `to` the tip.
 */
export function Flame({ width = 14, height = 16, from, to }: FlameProps) {
  const { colors } = useTheme();
  const id = useSvgId('flame');
  return (
    <Svg width={width} height={height} viewBox="0 0 16 18">
      <Defs>
        <LinearGradient id={id} x1="0%" y1="100%" x2="40%" y2="0%">
          <Stop offset={0} stopColor={from ?? colors.streakFrom} />
          <Stop offset={1} stopColor={to ?? colors.streakTo} />
        </LinearGradient>
      </Defs>
      <Path
        d="M8 0c1 4 6 6 6 11a6 6 0 0 1-12 0c0-3 2-4 3-6 1 2 2 2 3 2 0-3-1-5 0-7z"
        fill={`url(#${id})`}
      />
    </Svg>
  );
}

const styles = StyleSheet.create({
  empty: { gap: 4 },
  tabs: { flexDirection: 'row', alignSelf: 'flex-start' },
  tab: { borderBottomWidth: 2 },
  tabLabel: { fontFamily: fonts.heavy },
  line: { position: 'absolute', bottom: 0, height: 2 },
});
