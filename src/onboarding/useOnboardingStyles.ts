import { StyleSheet } from 'react-native';

import { centred, face, inRow } from '@/foundation/theme/face';
import { type Palette, radius, spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';

type OnboardingStyles = ReturnType<typeof makeStyles>;

/** The look that the questionnaire and the sign-in screens share. */
export function useOnboardingStyles(): OnboardingStyles {
  const { colors } = useTheme();
  const styles = made.get(colors) ?? makeStyles(colors);
  made.set(colors, styles);
  return styles;
}

/** All cards of a page share the styles of a palette. */
const made = new WeakMap<Palette, OnboardingStyles>();

const card = { backgroundColor: 'transparent', borderWidth: 1.5, borderRadius: radius.lg } as const;

function makeStyles(colors: Palette) {
  return StyleSheet.create({
    screen: { flex: 1, backgroundColor: colors.background },
    flex: { flex: 1 },
    pressed: { opacity: 0.85 },

    header: { ...inRow, minHeight: 44, gap: spacing.sm },
    back: { ...centred, width: 44, height: 44 },
    skip: { minHeight: 44, paddingHorizontal: spacing.sm, justifyContent: 'center' },
    skipText: { color: colors.faint, ...face('semibold', 15) },
    track: { height: 4, borderRadius: 2, backgroundColor: colors.border },
    fill: { height: 4, borderRadius: 2, backgroundColor: colors.text },

    scroll: { flexGrow: 1, paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
    body: { marginTop: spacing.xl, gap: 10 },
    footer: { paddingHorizontal: spacing.lg, paddingTop: spacing.sm, paddingBottom: 12, gap: 8 },

    stepLabel: {
      marginTop: spacing.lg,
      color: colors.faint,
      ...face('semibold', 13),
      textAlign: 'center',
    },
    top: { marginTop: spacing.lg, marginBottom: spacing.sm },
    title: { marginTop: spacing.sm, color: colors.text, ...face('heavy', 28), textAlign: 'center' },
    titleAlone: { marginTop: spacing.xl },
    lead: {
      marginTop: spacing.sm,
      color: colors.muted,
      ...face('regular', 16, 24),
      textAlign: 'center',
    },
    alignLeft: { textAlign: 'left' },

    options: { gap: 10 },
    option: {
      ...card,
      minHeight: 76,
      paddingHorizontal: 18,
      paddingVertical: 14,
      ...inRow,
      gap: spacing.md,
      backgroundColor: colors.panel,
      borderColor: colors.panel,
    },
    // Low enough that a small phone shows the button below the choices.
    optionInSheet: {
      minHeight: 60,
      paddingVertical: 8,
      backgroundColor: colors.panelSoft,
      borderColor: colors.panelSoft,
    },
    optionOn: { backgroundColor: colors.panelSoft, borderColor: colors.text },
    optionTitle: { color: colors.text, ...face('bold', 17) },
    optionHint: { color: colors.muted, ...face('regular', 14) },
    radio: {
      ...centred,
      width: 26,
      height: 26,
      borderRadius: 13,
      borderWidth: 2,
      borderColor: colors.controlBorder,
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

    fieldLabel: { color: colors.muted, ...face('semibold', 14) },
    note: { color: colors.faint, ...face('regular', 13) },
    error: { color: colors.danger, ...face('semibold', 14) },
    card: { padding: spacing.lg, backgroundColor: colors.panel, borderRadius: radius.xl },
    secondaryLink: { ...centred, minHeight: 44 },
    secondaryLinkText: { color: colors.muted, ...face('semibold', 15), textAlign: 'center' },
  });
}
