/*
 * Shows the shared controls under a theme, text size, contrast and colour vision picked on the
 * page. The choices are local state, passed down through `A11yContext` and `ThemeScope`, so they
 * affect what is rendered inside and leave the app's own settings alone. `Ground` sits below both
 * providers and paints the page in the chosen colours.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { A11yContext, useA11y } from '@/foundation/settings/useA11y';
import type { ColorVision, Contrast } from '@/foundation/theme/palettes';
import { ThemeScope } from '@/foundation/theme/ThemeProvider';
import { useTheme } from '@/foundation/theme/useTheme';
import { useToast } from '@/foundation/toast/useToast';
import { Segmented } from '@/foundation/ui/Segmented';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { KitColors } from '@/samples/kit/KitColors';
import { KitControls } from '@/samples/kit/KitControls';
import { KitLists } from '@/samples/kit/KitLists';
import { KitOverlays } from '@/samples/kit/KitOverlays';
import { KitTexts } from '@/samples/kit/KitTexts';
import { KitWorkout } from '@/samples/kit/KitWorkout';

const THEMES = [
  { id: 'dark', label: 'Тёмная' },
  { id: 'light', label: 'Светлая' },
] as const;
/**
 * The ids stay strings with a point, because `Number` turns them back into a scale; only the label
 * gets a comma, so '1.3' is shown as '1,3'.
 */
const SIZES = ['0.8', '1', '1.3', '1.5', '2'].map(id => ({ id, label: id.replace('.', ',') }));
const CONTRASTS = [
  { id: 'normal', label: 'Обычный' },
  { id: 'high', label: 'Контраст' },
] as const;
const VISIONS = [
  { id: 'normal', label: 'Все цвета' },
  { id: 'deutan', label: 'Дейтан' },
  { id: 'tritan', label: 'Тритан' },
] as const;

/** Every shared control in every look and text size, for trying them by hand. */
export function KitPage() {
  // Read above the page's own providers, so this is the surrounding app's theme. It serves as the
  // starting value for the switches below.
  const theme = useTheme();
  const a11y = useA11y();
  const { isWide } = useFoldLayout();
  const { bottom } = useSafeAreaInsets();
  const toast = useToast({ bottom: 16 + bottom });
  // Seeds the state once; a later change of the app's theme does not move the switch.
  const [themeName, setThemeName] = useState(theme.themeName);
  // Starts at '1' whatever text scale the app itself uses, so the page may open at another size
  // than the screen before it.
  const [size, setSize] = useState('1');
  const [contrast, setContrast] = useState<Contrast>(theme.contrast);
  const [colorVision, setColorVision] = useState<ColorVision>(theme.colorVision);
  // Overrides the text scale alone and keeps the other accessibility values. The memo keeps the
  // object's identity while neither input changes, so switching the theme does not hand context
  // readers a new value.
  const scaled = useMemo(() => ({ ...a11y, fontScale: Number(size) }), [a11y, size]);
  // When the layout is not wide, the second entry is `false`, which React Native ignores in a
  // style array. When wide, both columns get `share` and split the row equally.
  const column = [styles.column, isWide && styles.share];
  return (
    <A11yContext value={scaled}>
      <ThemeScope themeName={themeName} contrast={contrast} colorVision={colorVision}>
        <Ground foot={toast.element}>
          <View style={styles.switches}>
            <Segmented options={THEMES} value={themeName} onChange={setThemeName} />
            <Segmented options={SIZES} value={size} onChange={setSize} />
            <Segmented options={CONTRASTS} value={contrast} onChange={setContrast} />
            <Segmented options={VISIONS} value={colorVision} onChange={setColorVision} />
          </View>
          <View style={[styles.columns, isWide && styles.beside]}>
            <View style={column}>
              <KitTexts />
              <KitLists />
            </View>
            <View style={column}>
              <KitControls />
              <KitOverlays onToast={toast.show} />
              <KitWorkout />
              <KitColors />
            </View>
          </View>
        </Ground>
      </ThemeScope>
    </A11yContext>
  );
}

/** A component of its own, because it stands in the chosen theme. */
function Ground({ children, foot }: { children: ReactNode; foot: ReactNode }) {
  const { colors } = useTheme();
  // The top inset pads the outer view, so content scrolls below the status bar area. The bottom
  // inset goes inside the scrolled content with 96 more: an inset of 34 gives 130, letting the
  // last sample scroll clear of the foot.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ paddingBottom: bottom + 96 }}
      >
        {children}
      </ScrollView>
      {foot}
    </View>
  );
}

/**
 * `share` needs `minWidth: 0` beside `flex: 1`, so that wide content cannot push one column past
 * its half.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  switches: { padding: 16, gap: 8 },
  columns: { paddingHorizontal: 16, gap: 16 },
  beside: { flexDirection: 'row', gap: 24 },
  column: { gap: 16 },
  share: { flex: 1, minWidth: 0 },
});
