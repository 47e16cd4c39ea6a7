import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';

/** Two buttons of equal width; where large words have no room side by side, below each other. */
export function ButtonPair({ children }: { children: ReactNode }) {
  const word = { flexBasis: MARGINS + LONG_WORD * useTextScale() };
  return (
    <View style={styles.pair}>
      {Children.map(children, button => (
        <View style={[styles.half, word]}>{button}</View>
      ))}
    </View>
  );
}

/** Of a button with a long word at the usual size; only the word grows with the letters. */
const MARGINS = 40;
const LONG_WORD = 90;

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  half: { flexGrow: 1 },
});
