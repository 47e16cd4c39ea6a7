/*
 * Shows a row of tabs whose selection belongs to the parent. With a pager position, the tabs
 * collect their measured places in state, and one animated line slides between them once the set
 * is complete. Before that, and without a pager, the selected tab is marked by its own border, so
 * the mark is there from the first render.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';

import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface TabPlace {
  x: number;
  width: number;
}

interface UnderlineTabsProps<Id extends string> {
  items: readonly { id: Id; label: string }[];
  /**
   * Matched against the item ids; a value that matches none leaves all tabs unselected.
   */
  value: Id;
  onChange: (id: Id) => void;
  size?: number;
  /** The position of the pager under the tabs, so that the line follows the finger. */
  position?: SharedValue<number>;
  accessibilityLabel?: string;
}

/**
 * How far the touch area reaches beyond a tab: not downwards, where it would take touches from what
 * stands below.
 */
const REACH = { top: 16, right: 8, bottom: 0, left: 8 };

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
  // Walks `items` and not `measured`, so places left over from a longer list are ignored. Tabs
  // without a layout drop out, which makes the length check below a test for completeness.
  const places = items.flatMap((_, index) => measured[index] ?? []);
  const slides = position !== undefined && places.length === items.length;

  // Takes the state from the updater's argument, because layouts of several tabs can arrive in one
  // batch and would otherwise overwrite each other.
  const measure = (index: number, { x, width }: TabPlace) =>
    setMeasured(known => {
      if (known[index]?.x === x && known[index]?.width === width) return known;
      // Rebuilt to the length of `items`, with the other tabs' places carried over by index.
      return items.map((_, at) => (at === index ? { x, width } : known[at]));
    });

  // The gap of 16 or 18 leaves room for the 8 that `REACH` adds on each facing side, so the touch
  // areas of neighbours do not overlap.
  return (
    <View
      accessibilityRole="tablist"
      accessibilityLabel={accessibilityLabel}
      style={[styles.tabs, { gap: size >= 15 ? 18 : 16 }]}
    >
      {items.map(({ id, label }, index) => {
        // The border disappears as soon as the line slides; otherwise the selected tab would be
        // underlined twice.
        const selected = id === value;
        return (
          <Pressable
            pressedLook="none"
            key={id}
            accessibilityRole="tab"
            aria-selected={selected}
            hitSlop={REACH}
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
  // The indexes 0, 1, 2 and so on are the stops of the pager, matched one to one with `lefts` and
  // `widths`.
  const tabs = places.map((_, index) => index);
  const lefts = places.map(place => place.x);
  const widths = places.map(place => place.width);
  const place = useAnimatedStyle(() => {
    // A lone tab has no second stop to interpolate towards.
    if (tabs.length < 2) return { left: lefts[0] ?? 0, width: widths[0] ?? 0 };
    const at = position.get();
    // Left and width change together: a quarter of the way from a tab at 0, 40 wide, to one at 58,
    // 80 wide, the line stands at 14.5 and is 50 wide.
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

/**
 * The line is as high as the tab's border and sits at the bottom of the row, so it takes the place
 * of the border it replaces.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', alignSelf: 'flex-start' },
  tab: { borderBottomWidth: 2 },
  tabLabel: { fontFamily: fonts.heavy },
  line: { position: 'absolute', bottom: 0, height: 2 },
});
