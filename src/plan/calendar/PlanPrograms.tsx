import { useRouter } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import type { Program } from '@/sets/programs/programs';

/** Leads to the programs and sets. */
export function PlanPrograms({ current }: { current: Program | null }) {
  const router = useRouter();
  const { colors, lines, radius } = useTheme();
  const note = current ? `Моя программа: ${current.name}` : 'Готовые программы и наборы по целям';
  return (
    <Pressable
      accessibilityLabel={`Программы. ${note}`}
      accessibilityHint="Открыть наборы"
      pressedLook="card"
      onPress={() => router.navigate({ pathname: '/sets', params: { from: 'plan' } })}
      style={[
        styles.card,
        {
          backgroundColor: colors.panel,
          borderColor: colors.border,
          borderWidth: lines.card,
          borderRadius: radius.lg,
        },
      ]}
    >
      <View style={styles.words}>
        <Text style={[styles.title, { color: colors.text }]}>Программы</Text>
        <Text style={[styles.note, { color: colors.muted }]}>{typo(note)}</Text>
      </View>
      <Chevron color={colors.muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    marginTop: 22,
    minHeight: 64,
    paddingVertical: 12,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  words: { flex: 1, gap: 2 },
  title: face('heavy', 15),
  note: face('regular', 13),
});
