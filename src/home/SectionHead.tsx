import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Overline } from '@/foundation/ui/Overline';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

/** The caption of a block with a short remark at its right. */
export function SectionHead({ children, note }: { children: ReactNode; note: string }) {
  const { ink } = useTheme();
  return (
    <View style={styles.head}>
      <Overline accessibilityRole="header" style={styles.caption}>
        {children}
      </Overline>
      {note !== '' && (
        <Text numberOfLines={1} style={[styles.note, tabular, ink.muted]}>
          {note}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'baseline',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  caption: { flexShrink: 1 },
  note: face('regular', 13),
});
