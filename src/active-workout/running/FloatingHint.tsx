import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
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
  const typing = useCellEditing();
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

/** Over the set table of a card, where the hint covers the head of the card. */
export function HintOverSets({ children }: { children: ReactNode }) {
  return (
    <View style={styles.line}>
      <FloatingHint style={styles.above}>{children}</FloatingHint>
    </View>
  );
}

const styles = StyleSheet.create({
  float: { position: 'absolute', left: 0, right: 0, zIndex: 1 },
  whole: { top: 0, minHeight: '100%' },
  line: { height: 0, zIndex: 1 },
  above: { bottom: 0 },
});
