import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { useKeyboardShown } from '@/foundation/useKeyboardShown';
import { useCellEditing } from '@/workout-ui/set/useCellStepper';

interface FloatingHintProps {
  /** Where it lies over what stands around it. */
  style: StyleProp<ViewStyle>;
  /** It takes the place of all that it lies over. */
  covers?: boolean;
  children: ReactNode;
}

/** A hint lies over the screen, so that nothing moves when it comes or goes. Who types sees none. */
export function FloatingHint({ style, covers = false, children }: FloatingHintProps) {
  const { colors } = useTheme();
  const keyboard = useKeyboardShown();
  const typing = useCellEditing() || keyboard;
  if (typing || !children) return null;
  return (
    <View
      pointerEvents="box-none"
      style={[
        styles.float,
        covers && [styles.whole, { backgroundColor: colors.background }],
        style,
      ]}
    >
      {children}
    </View>
  );
}

/** At the lower edge, where most of the page can be scrolled out from under it. */
export function PageHint({ children }: { children: ReactNode }) {
  return <FloatingHint style={styles.page}>{children}</FloatingHint>;
}

interface HintSpotProps {
  /** The hint hangs from this place; otherwise it stands on it. */
  hangs?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A place in the page that a hint points at. It takes no room. */
export function HintSpot({ hangs = false, style, children }: HintSpotProps) {
  return (
    <View style={[styles.spot, style]}>
      <FloatingHint style={hangs ? styles.below : styles.above}>{children}</FloatingHint>
    </View>
  );
}

const styles = StyleSheet.create({
  float: { position: 'absolute', left: 0, right: 0, zIndex: 1 },
  whole: { top: 0, minHeight: '100%' },
  page: { bottom: 4, maxWidth: 440, marginHorizontal: spacing.page },
  spot: { height: 0, zIndex: 1 },
  above: { bottom: 0 },
  below: { top: 0 },
});
