import { useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { fonts, type Palette, radius, spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';

type OnboardingStyles = ReturnType<typeof makeStyles>;

/** The look that the questionnaire and the sign-in screens share. */
export function useOnboardingStyles(): OnboardingStyles {
  const { colors } = useTheme();
  return useMemo(() => makeStyles(colors), [colors]);
}

const card = { backgroundColor: 'transparent', borderWidth: 1.5, borderRadius: radius.lg } as const;

function makeStyles(colors: Palette) {
  return StyleSheet.create({
    screen: { flex: 1, backgroundColor: colors.background },
    flex: { flex: 1 },
    pressed: { opacity: 0.85 },

    header: {
      minHeight: 44,
      // The arrow stands over the left edge of the texts.
      paddingLeft: 1,
      paddingRight: spacing.sm,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
    },
    back: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
    skip: { minHeight: 44, paddingHorizontal: spacing.sm, justifyContent: 'center' },
    skipText: { color: colors.faint, fontFamily: fonts.semibold, fontSize: 15, lineHeight: 21 },
    track: { flex: 1, height: 4, borderRadius: 2, backgroundColor: colors.border },
    fill: { height: 4, borderRadius: 2, backgroundColor: colors.text },

    scroll: { flexGrow: 1, paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
    body: { marginTop: spacing.xl, gap: 10 },
    footer: { paddingHorizontal: spacing.lg, paddingTop: spacing.sm, paddingBottom: 12, gap: 8 },

    stepLabel: {
      marginTop: spacing.lg,
      color: colors.faint,
      fontFamily: fonts.semibold,
      fontSize: 13,
      lineHeight: 18,
      textAlign: 'center',
    },
    top: { marginTop: spacing.lg, marginBottom: spacing.sm },
    title: {
      marginTop: spacing.sm,
      color: colors.text,
      fontFamily: fonts.heavy,
      fontSize: 28,
      lineHeight: 34,
      textAlign: 'center',
    },
    titleAlone: { marginTop: spacing.xl },
    lead: {
      marginTop: spacing.sm,
      color: colors.muted,
      fontFamily: fonts.regular,
      fontSize: 16,
      lineHeight: 24,
      textAlign: 'center',
    },
    alignLeft: { textAlign: 'left' },

    option: {
      ...card,
      minHeight: 76,
      paddingHorizontal: 18,
      paddingVertical: 14,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      backgroundColor: colors.panel,
      borderColor: colors.panel,
    },
    optionOn: { backgroundColor: colors.panelSoft, borderColor: colors.text },
    optionTitle: { color: colors.text, fontFamily: fonts.bold, fontSize: 17, lineHeight: 23 },
    optionHint: { color: colors.muted, fontFamily: fonts.regular, fontSize: 14, lineHeight: 20 },
    radio: {
      width: 26,
      height: 26,
      borderRadius: 13,
      borderWidth: 2,
      borderColor: colors.controlBorder,
      alignItems: 'center',
      justifyContent: 'center',
    },
    radioOn: { borderColor: colors.text, backgroundColor: colors.text },
    tile: {
      ...card,
      flex: 1,
      padding: spacing.md,
      alignItems: 'center',
      backgroundColor: colors.panel,
      borderColor: colors.panel,
    },
    tileOn: { backgroundColor: colors.panelSoft, borderColor: colors.text },

    fieldLabel: {
      color: colors.muted,
      fontFamily: fonts.semibold,
      fontSize: 14,
      lineHeight: 20,
    },
    note: { color: colors.faint, fontFamily: fonts.regular, fontSize: 13, lineHeight: 19 },
    error: { color: colors.danger, fontFamily: fonts.semibold, fontSize: 14, lineHeight: 20 },
    card: { padding: spacing.lg, backgroundColor: colors.panel, borderRadius: radius.xl },
    secondaryLink: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
    secondaryLinkText: {
      color: colors.muted,
      fontFamily: fonts.semibold,
      fontSize: 15,
      lineHeight: 21,
      textAlign: 'center',
    },
  });
}
