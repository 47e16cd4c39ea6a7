import { type ReactNode, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { KitColors } from '@/foundation/kit/KitColors';
import { KitControls } from '@/foundation/kit/KitControls';
import { KitLists } from '@/foundation/kit/KitLists';
import { KitOverlays } from '@/foundation/kit/KitOverlays';
import { KitTexts } from '@/foundation/kit/KitTexts';
import { KitWorkout } from '@/foundation/kit/KitWorkout';
import type { ColorVision, Contrast, ThemeName } from '@/foundation/palettes';
import { ThemeScope } from '@/foundation/ThemeProvider';
import { Segmented } from '@/foundation/ui/Segmented';
import { A11yContext, useA11y } from '@/foundation/useA11y';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useTheme } from '@/foundation/useTheme';
import { useToast } from '@/foundation/useToast';

const THEMES = [
  { id: 'dark', label: 'Тёмная' },
  { id: 'light', label: 'Светлая' },
] as const;
const CONTRASTS = [
  { id: 'normal', label: 'Обычный' },
  { id: 'high', label: 'Контраст' },
] as const;
const VISIONS = [
  { id: 'normal', label: 'Все цвета' },
  { id: 'deutan', label: 'Дейтан' },
  { id: 'tritan', label: 'Тритан' },
] as const;
const SIZES = [
  { id: '0.8', label: '0,8' },
  { id: '1', label: '1' },
  { id: '1.3', label: '1,3' },
  { id: '1.5', label: '1,5' },
  { id: '2', label: '2' },
] as const;

interface KitLook {
  themeName: ThemeName;
  contrast: Contrast;
  colorVision: ColorVision;
  size: (typeof SIZES)[number]['id'];
  reduceMotion: boolean;
}

/** Every shared control in every look, for trying them by hand. */
export function KitPage() {
  const theme = useTheme();
  const a11y = useA11y();
  const [look, setLook] = useState<KitLook>({
    themeName: theme.themeName,
    contrast: theme.contrast,
    colorVision: theme.colorVision,
    size: '1',
    reduceMotion: a11y.reduceMotion,
  });
  const change = (part: Partial<KitLook>) => setLook(now => ({ ...now, ...part }));

  return (
    <KitScope look={look}>
      <KitScreen>
        <View style={styles.looks}>
          <Segmented
            options={THEMES}
            value={look.themeName}
            onChange={themeName => change({ themeName })}
          />
          <Segmented
            options={CONTRASTS}
            value={look.contrast}
            onChange={contrast => change({ contrast })}
          />
          <Segmented
            options={VISIONS}
            value={look.colorVision}
            onChange={colorVision => change({ colorVision })}
          />
          <Segmented options={SIZES} value={look.size} onChange={size => change({ size })} />
        </View>
      </KitScreen>
    </KitScope>
  );
}

function KitScope({ look, children }: { look: KitLook; children: ReactNode }) {
  const a11y = useA11y();
  const { size, reduceMotion, themeName, contrast, colorVision } = look;
  const state = useMemo(
    () => ({ ...a11y, fontScale: Number(size), reduceMotion }),
    [a11y, size, reduceMotion],
  );
  return (
    <A11yContext value={state}>
      <ThemeScope themeName={themeName} contrast={contrast} colorVision={colorVision}>
        {children}
      </ThemeScope>
    </A11yContext>
  );
}

function KitScreen({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const { isWide } = useFoldLayout();
  const toast = useToast({ bottom: 16 + bottom });
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]}>
      <ScrollView
        contentContainerStyle={[styles.page, { paddingTop: top + 16, paddingBottom: bottom + 96 }]}
      >
        {children}
        <View style={isWide ? styles.columns : styles.column}>
          <View style={[styles.column, isWide && styles.share]}>
            <KitTexts />
            <KitLists />
          </View>
          <View style={[styles.column, isWide && styles.share]}>
            <KitControls />
            <KitOverlays onToast={toast.show} />
            <KitWorkout />
          </View>
        </View>
        <KitColors />
      </ScrollView>
      {toast.element}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { paddingHorizontal: 16, gap: 12 },
  looks: { gap: 8 },
  columns: { flexDirection: 'row', gap: 24 },
  column: { gap: 12 },
  share: { flex: 1 },
});
