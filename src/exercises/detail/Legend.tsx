import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** What the marks of the chart mean; the rows below it say the same to a screen reader. */
export function Legend({ manual, record }: { manual: boolean; record: boolean }) {
  const { colors } = useTheme();
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.legend}>
      <Entry text="из подходов">
        <View style={[styles.dot, { backgroundColor: colors.primaryButton }]} />
      </Entry>
      {manual && (
        <Entry text="вручную">
          <View
            style={[styles.diamond, { backgroundColor: colors.panel, borderColor: colors.text }]}
          />
        </Entry>
      )}
      {record && (
        <Entry text="рекорд">
          <View style={[styles.dot, { backgroundColor: colors.record }]} />
        </Entry>
      )}
    </View>
  );
}

function Entry({ text, children }: { text: string; children: ReactNode }) {
  const { ink } = useTheme();
  return (
    <View style={styles.entry}>
      {children}
      <Text style={[styles.text, ink.muted]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 4 },
  entry: { ...inRow, gap: 7 },
  dot: { width: 9, height: 9, borderRadius: 5 },
  diamond: { width: 9, height: 9, borderWidth: 1.5, transform: [{ rotate: '45deg' }] },
  text: face('regular', 12),
});
