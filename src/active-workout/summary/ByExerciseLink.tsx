import { Pressable, StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';

/** With large text the long list of exercises waits behind it. */
export function ByExerciseLink({ open, onPress }: { open: boolean; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      aria-expanded={open}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <Text style={[styles.text, { color: colors.text }]}>По упражнениям</Text>
      <View style={open && styles.up}>
        <Chevron size={24} color={colors.muted} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { flexShrink: 1, fontFamily: fonts.bold, fontSize: 16, lineHeight: 22 },
  up: { transform: [{ rotate: '-90deg' }] },
  pressed: { opacity: 0.6 },
});
