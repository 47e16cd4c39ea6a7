import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';

import { inRow } from '@/foundation/theme/face';
import { Text } from '@/foundation/ui/Text';

interface FirstLineProps {
  /** Of the text beside it. */
  textStyle: StyleProp<TextStyle>;
  children: ReactNode;
}

/** Marks in the middle of the first line of the text that follows, however large its letters are. */
export function FirstLine({ textStyle, children }: FirstLineProps) {
  return (
    <View aria-hidden style={styles.marks}>
      <Text style={[textStyle, styles.strut]}>{'\u200B'}</Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  marks: { ...inRow, gap: 5 },
  strut: { width: 0, marginRight: -5 },
});
