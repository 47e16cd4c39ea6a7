import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** Marks what holds a personal record. */
export function RecordBadge() {
  const { colors } = useTheme();
  return (
    <View style={[styles.badge, { backgroundColor: colors.record }]}>
      <Text maxFontSizeMultiplier={1.2} style={[styles.text, { color: colors.onRecord }]}>
        Рекорд
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { paddingHorizontal: 8, paddingVertical: 2, borderRadius: radius.pill },
  text: face('heavy', 11),
});
