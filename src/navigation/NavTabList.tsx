import type { ReactNode } from 'react';
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTheme } from '@/foundation/theme/useTheme';
import { useReadyOrTimedOut } from '@/foundation/useReadyOrTimedOut';
import { FOLD_RAIL_WIDTH } from '@/foundation/windowSize';
import { useDiariesComing } from '@/session/useDiaries';

export type NavPlacement = 'rail' | 'bar';

const BAR_HEIGHT = 58;

/** Nobody is kept longer from going elsewhere. */
const TIMEOUT_MS = 1000;

/** The frame around the sections: a column on the left or a bar at the bottom. */
export function NavTabList({
  placement,
  children,
}: {
  placement: NavPlacement;
  children: ReactNode;
}) {
  const { colors, themeName, lines } = useTheme();
  const insets = useSafeAreaInsets();
  // Coaches have one section more, which would push the others aside.
  const isCalm = useReadyOrTimedOut(useDiariesComing(), TIMEOUT_MS);
  const place =
    placement === 'rail'
      ? {
          width: FOLD_RAIL_WIDTH + insets.left,
          paddingLeft: insets.left,
          paddingTop: insets.top + 24,
          borderRightColor: themeName === 'dark' ? colors.panelSoft : colors.border,
        }
      : {
          height: BAR_HEIGHT + insets.bottom,
          paddingBottom: insets.bottom,
          paddingHorizontal: Math.max(insets.left, insets.right),
          borderTopColor: colors.border,
          borderTopWidth: lines.hairline,
        };
  return (
    <View
      accessibilityRole="tablist"
      accessibilityLabel="Разделы"
      style={[
        placement === 'rail' ? styles.rail : styles.bar,
        { backgroundColor: colors.background },
        place,
      ]}
    >
      {isCalm && children}
    </View>
  );
}

const styles = StyleSheet.create({
  rail: {
    alignItems: 'center',
    gap: 8,
    borderRightWidth: 1,
    // In a browser the column comes after the page in the document, but is shown at its left.
    ...(Platform.OS === 'web' && ({ order: -1 } as ViewStyle)),
  },
  bar: { flexDirection: 'row' },
});
