import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

/** The head of the sheets of a workout. */
export function SheetHead({ title, sub }: { title: string; sub: string }) {
  const text = useWorkoutStyles();
  return (
    <View style={styles.head}>
      <Text accessibilityRole="header" style={[text.h2, styles.title]}>
        {typo(title)}
      </Text>
      {sub ? <Text style={[text.muted, styles.sub]}>{typo(sub)}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexShrink: 1, gap: 2, paddingTop: 6, paddingBottom: 8 },
  title: { lineHeight: 26 },
  sub: { lineHeight: 20 },
});
