/*
 * Gives sample pages a common frame with switches for theme and text size. `SamplePage` holds both
 * choices and provides them through `A11yContext` and `ThemeScope`; `Ground`, beneath them, paints
 * the background, keeps the safe areas and decides who scrolls. `SampleColumns` is a separate
 * helper for pages that want two groups of samples next to each other.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { A11yContext, useA11y } from '@/foundation/settings/useA11y';
import type { ColorVision, Contrast } from '@/foundation/theme/palettes';
import { ThemeScope } from '@/foundation/theme/ThemeProvider';
import { useTheme } from '@/foundation/theme/useTheme';
import { Segmented } from '@/foundation/ui/Segmented';
import { useFoldLayout } from '@/foundation/useFoldLayout';

const THEMES = [
  { id: 'dark', label: 'Тёмная' },
  { id: 'light', label: 'Светлая' },
] as const;
/**
 * '0.8' stays the id for `Number` to read, while its label becomes '0,8'.
 */
const SIZES = ['0.8', '1', '1.3', '1.5', '2'].map(id => ({ id, label: id.replace('.', ',') }));

/**
 * Extends the props of `Ground`, so whatever `SamplePage` does not take out by name is passed on
 * to it unchanged.
 */
interface SamplePageProps extends GroundProps {
  /** Under those of the theme and the text size. */
  switches?: ReactNode;
  /**
   * This and `colorVision` have no switch here. A page that wants one keeps the state itself and
   * passes the value in.
   */
  contrast?: Contrast;
  colorVision?: ColorVision;
}

/** A page on which developers try what the app is built of, in every theme and text size. */
export function SamplePage({
  switches,
  contrast,
  colorVision,
  children,
  ...ground
}: SamplePageProps) {
  const a11y = useA11y();
  // The hook runs on each render, as hooks must, but its result counts just for the first one.
  // After that the switch alone decides the theme.
  const [themeName, setThemeName] = useState(useTheme().themeName);
  const [size, setSize] = useState('1');
  // A new object appears only when the app's accessibility values or the chosen size change, which
  // spares context readers needless renders.
  const scaled = useMemo(() => ({ ...a11y, fontScale: Number(size) }), [a11y, size]);
  return (
    <A11yContext value={scaled}>
      <ThemeScope themeName={themeName} contrast={contrast} colorVision={colorVision}>
        <Ground {...ground}>
          <View style={styles.switches}>
            <Segmented options={THEMES} value={themeName} onChange={setThemeName} />
            <Segmented options={SIZES} value={size} onChange={setSize} />
            {switches}
          </View>
          {children}
        </Ground>
      </ThemeScope>
    </A11yContext>
  );
}

/**
 * `children` includes the switches that `SamplePage` puts first, so they scroll away with the
 * samples unless `filled` is set.
 */
interface GroundProps {
  children: ReactNode;
  /** The samples fill the screen and scroll by themselves. */
  filled?: boolean;
  /** Stays in sight: a toast, a bar over the keyboard. */
  foot?: ReactNode;
}

/**
 * With `filled`, the children get neither a scroll view nor bottom padding and must handle the
 * lower inset themselves. The top inset applies in both cases, and `foot` follows the content
 * outside the scroll view.
 */
function Ground({ children, filled = false, foot }: GroundProps) {
  // Works because `Ground` is rendered inside the `ThemeScope`; read in `SamplePage` itself, the
  // colours would be those of the surrounding app.
  const { colors } = useTheme();
  // `top` moves the whole page down, whereas `bottom` is used just in the scrolling variant, as
  // extra room under the last sample.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
      {filled ? (
        children
      ) : (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: bottom + 96 }}
        >
          {children}
        </ScrollView>
      )}
      {foot}
    </View>
  );
}

/** Beside each other where there is room. */
export function SampleColumns({ left, right }: { left: ReactNode; right: ReactNode }) {
  // When not wide, the left group stands above the right one; when wide, they form a row of two
  // equal halves with a larger gap.
  const { isWide } = useFoldLayout();
  const column = [styles.column, isWide && styles.share];
  return (
    <View style={[styles.columns, isWide && styles.beside]}>
      <View style={column}>{left}</View>
      <View style={column}>{right}</View>
    </View>
  );
}

/**
 * `flex: 1` on the page gives a `filled` child a bounded height to fill.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  switches: { padding: 16, gap: 8 },
  columns: { paddingHorizontal: 16, gap: 16 },
  beside: { flexDirection: 'row', gap: 24 },
  column: { gap: 16 },
  share: { flex: 1, minWidth: 0 },
});
