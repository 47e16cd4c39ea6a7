import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Overline } from '@/body/Overline';
import { fonts } from '@/foundation/palettes';
import { Text } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';
import { tabular } from '@/workout-ui/useWorkoutStyles';

/** The caption of a block with a short remark at its right. */
export function SectionHead({ children, note }: { children: ReactNode; note: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.head}>
      <Overline accessibilityRole="header" style={styles.caption}>
        {children}
      </Overline>
      {note !== '' && (
        <Text numberOfLines={1} style={[styles.note, tabular, { color: colors.muted }]}>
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
  note: { fontFamily: fonts.regular, fontSize: 13, lineHeight: 18 },
});
