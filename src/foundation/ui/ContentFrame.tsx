import { type ReactNode, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

import { layout } from '@/foundation/theme/palettes';
import { useFoldLayout } from '@/foundation/useFoldLayout';

/** Keeps lines short on a wide window. */
export function ContentFrame({ wide, children }: { wide?: boolean; children: ReactNode }) {
  if (wide) return <WholeWidth>{children}</WholeWidth>;
  return <View style={[styles.frame, styles.column]}>{children}</View>;
}

/** Leaves the sides to the camera of a turned phone. In a wide window, `NavFrame` and `TwoPanes` do so. */
function WholeWidth({ children }: { children: ReactNode }) {
  const { isWide } = useFoldLayout();
  const around = useSafeAreaInsets();
  const { left, right } = isWide ? NO_SIDES : around;
  const inner = useMemo(() => (isWide ? around : { ...around, ...NO_SIDES }), [isWide, around]);
  return (
    <View style={[styles.frame, { paddingLeft: left, paddingRight: right }]}>
      <SafeAreaInsetsContext value={inner}>{children}</SafeAreaInsetsContext>
    </View>
  );
}

const NO_SIDES = { left: 0, right: 0 };

const styles = StyleSheet.create({
  frame: { flex: 1, width: '100%', alignSelf: 'center' },
  column: { maxWidth: layout.maxContentWidth },
});
