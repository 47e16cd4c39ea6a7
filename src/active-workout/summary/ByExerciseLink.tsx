import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

/** Opens the long list of exercises, which is folded with large text. */
export function ByExerciseLink({ open, onPress }: { open: boolean; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Pressable aria-expanded={open} onPress={onPress} style={styles.link}>
      <Text style={[styles.text, { color: colors.text }]}>По упражнениям</Text>
      <Chevron size={24} color={colors.muted} up={open} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { flexShrink: 1, ...face('bold', 16) },
});
