import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { typo } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { radius, spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { InfoGlyph } from '@/foundation/ui/icons/Glyphs';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';
import { TopBar } from '@/foundation/ui/TopBar';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';

interface ShellProps {
  title: string;
  lead?: string;
  /** The colour of a badge that says "done". */
  check?: string;
  /** The buttons; they stay in sight. */
  footer: ReactNode;
  onBack?: () => void;
  children?: ReactNode;
}

/** The frame of the questionnaire's last page. */
export function Shell({ title, lead, check, footer, onBack, children }: ShellProps) {
  const { colors } = useTheme();
  const look = useOnboardingStyles();
  return (
    <SafeAreaView style={look.screen}>
      <View style={styles.column}>
        {onBack && <TopBar onBack={onBack} />}
        <ScrollView style={look.flex} contentContainerStyle={[look.scroll, styles.content]}>
          {check && (
            <View aria-hidden style={[styles.badge, { backgroundColor: check }]}>
              <CheckIcon size={24} color={colors.onDone} />
            </View>
          )}
          <View style={styles.words}>
            <Text accessibilityRole="header" style={[look.title, styles.title]}>
              {title}
            </Text>
            {lead ? <Text style={[look.lead, styles.lead]}>{typo(lead)}</Text> : null}
          </View>
          {children}
        </ScrollView>
        <View style={look.footer}>{footer}</View>
      </View>
    </SafeAreaView>
  );
}

export function Note({ children }: { children: string }) {
  const { colors, ink } = useTheme();
  return (
    <View style={styles.note}>
      <DashedOutline color={colors.controlBorder} radius={radius.md} width={2} />
      <InfoGlyph />
      <Text style={[styles.noteText, ink.text]}>{typo(children)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, width: '100%', maxWidth: 560, alignSelf: 'center' },
  content: { gap: spacing.lg },
  badge: { ...centred, width: 48, height: 48, borderRadius: 24, alignSelf: 'center' },
  words: { gap: spacing.xs },
  title: { marginTop: 0 },
  lead: { marginTop: 0 },
  note: { ...inRow, paddingHorizontal: 14, paddingVertical: 12, gap: 10 },
  noteText: { flex: 1, ...face('heavy', 14, 20) },
});
