import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { layout } from '@/foundation/theme/palettes';

/** Keeps lines short on a wide window. */
export function ContentFrame({ wide, children }: { wide?: boolean; children: ReactNode }) {
  return <View style={[styles.frame, !wide && styles.column]}>{children}</View>;
}

const styles = StyleSheet.create({
  frame: { flex: 1, width: '100%', alignSelf: 'center' },
  column: { maxWidth: layout.maxContentWidth },
});
