import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

/** Opens the notes of a version from the hint of its bar. */
export function NewsLink({ label, onPress }: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Pressable accessibilityRole="link" hitSlop={REACH} onPress={onPress} style={styles.link}>
      <Text style={[styles.words, { color: colors.text }]}>{label}</Text>
    </Pressable>
  );
}

const REACH = { top: 13, bottom: 13 };

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start' },
  words: { ...face('bold', 13), textDecorationLine: 'underline' },
});
