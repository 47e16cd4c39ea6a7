import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';

interface ValueLineProps {
  /** The colour of the swatch; the tapes on the figure have the same one. */
  swatch?: string;
  left: ReactNode;
  right: ReactNode;
}

/** What was measured at the left, the value at the right. */
export function ValueLine({ swatch = 'transparent', left, right }: ValueLineProps) {
  const scale = useTextScale();
  const besideLabel = { top: 4 + 3 * scale, height: 14 * scale };
  return (
    <View style={styles.line}>
      <View style={[styles.swatch, besideLabel, { backgroundColor: swatch }]} />
      <View style={styles.left}>{left}</View>
      <View style={styles.right}>{right}</View>
    </View>
  );
}

export const valueText = StyleSheet.create({
  label: face('bold', 14),
  tag: face('regular', 13),
  value: face('heavy', 15),
  change: { ...face('semibold', 12), textAlign: 'right' },
});

const styles = StyleSheet.create({
  line: { minHeight: 44, paddingVertical: 4, flexDirection: 'row', gap: 8 },
  // Lies in the card's margin, so that all words begin at one line.
  swatch: { position: 'absolute', left: -9, width: 3, borderRadius: 2 },
  left: { flex: 1, minWidth: 0 },
  right: { flexShrink: 1, alignItems: 'flex-end' },
});
