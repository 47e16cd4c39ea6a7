import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/foundation/ui/Text';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** A card's title with a small note at the right end. */
export function CardHead({ title, note }: { title: string; note: ReactNode }) {
  const text = useProgressStyles();
  return (
    <View style={styles.head}>
      <Text accessibilityRole="header" style={[text.title, styles.title]}>
        {title}
      </Text>
      {typeof note === 'string' ? (
        <Text numberOfLines={1} style={text.small}>
          {note}
        </Text>
      ) : (
        note
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  title: { flexShrink: 1 },
});
