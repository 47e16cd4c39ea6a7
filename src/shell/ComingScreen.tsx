import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { SectionIcon } from '@/navigation/SectionIcon';
import { type SectionId, SECTIONS } from '@/navigation/sections';

/** A section of the app whose screens are still to come. */
export function ComingScreen({ id, text }: { id: SectionId; text: string }) {
  const { colors, spacing, radius, lines } = useTheme();
  const { top } = useSafeAreaInsets();
  const title = SECTIONS.find(section => section.id === id)?.title ?? '';
  return (
    <View
      style={[styles.screen, { paddingTop: top + spacing.lg, paddingHorizontal: spacing.page }]}
    >
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {title}
      </Text>
      <View
        style={[
          styles.card,
          {
            backgroundColor: colors.panel,
            borderColor: colors.border,
            borderWidth: lines.card,
            borderRadius: radius.xl,
          },
        ]}
      >
        <View style={[styles.icon, { backgroundColor: colors.panelSoft }]}>
          <SectionIcon id={id} color={colors.text} />
        </View>
        <Text style={[styles.text, { color: colors.muted }]}>{typo(text)}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, width: '100%', maxWidth: 600, alignSelf: 'center' },
  title: face('heavy', 28),
  card: { marginTop: 20, padding: 24, gap: 16 },
  icon: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: face('regular', 16, 24),
});
