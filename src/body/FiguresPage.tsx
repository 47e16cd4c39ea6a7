import { type ReactNode, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { FigureSamples } from '@/body/showcase/FigureSamples';
import { HintSamples } from '@/body/showcase/HintSamples';
import { MarkSamples } from '@/body/showcase/MarkSamples';
import { CATALOG_BY_ID, ONE_RMS } from '@/body/showcase/sampleDiary';
import { CalendarSamples, SetSamples } from '@/body/showcase/SetSamples';
import { SheetSamples } from '@/body/showcase/SheetSamples';
import { WorkoutContext } from '@/engine/useWorkout';
import type { WorkoutStore } from '@/engine/workoutTypes';
import type { ThemeName } from '@/foundation/palettes';
import { createStore } from '@/foundation/store';
import { ThemeScope } from '@/foundation/ThemeProvider';
import { Segmented } from '@/foundation/ui/Segmented';
import { A11yContext, useA11y } from '@/foundation/useA11y';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useTheme } from '@/foundation/useTheme';
import { useToast } from '@/foundation/useToast';
import type { Gender, Profile } from '@/session/records';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStore } from '@/session/useVandelorix';

const THEMES = [
  { id: 'dark', label: 'Тёмная' },
  { id: 'light', label: 'Светлая' },
] as const;
const SIZES = [
  { id: '1', label: '1' },
  { id: '1.3', label: '1,3' },
  { id: '1.5', label: '1,5' },
  { id: '2', label: '2' },
] as const;
const BODIES = [
  { id: 'male', label: 'Мужчина' },
  { id: 'female', label: 'Женщина' },
] as const;

/** Figures, sheets, calendars and marks beside each other in all their states. */
export function FiguresPage() {
  const [themeName, setThemeName] = useState<ThemeName>(useTheme().themeName);
  const [size, setSize] = useState<(typeof SIZES)[number]['id']>('1');
  const [gender, setGender] = useState<Gender>('male');
  const a11y = useA11y();
  const state = useMemo(() => ({ ...a11y, fontScale: Number(size) }), [a11y, size]);
  return (
    <SampleDiary gender={gender}>
      <A11yContext value={state}>
        <ThemeScope themeName={themeName}>
          <Page>
            <Segmented options={THEMES} value={themeName} onChange={setThemeName} />
            <Segmented options={SIZES} value={size} onChange={setSize} />
            <Segmented options={BODIES} value={gender} onChange={setGender} />
          </Page>
        </ThemeScope>
      </A11yContext>
    </SampleDiary>
  );
}

/** A diary that no server knows: it has no id, so nothing is asked or sent. */
function SampleDiary({ gender, children }: { gender: Gender; children: ReactNode }) {
  const session = useMemo(() => {
    const selectedProfile = { gender } as Profile;
    return createStore({ selectedProfile, canEdit: true } as SessionContext);
  }, [gender]);
  const [workout] = useState(() =>
    createStore({
      catalogById: CATALOG_BY_ID,
      oneRms: ONE_RMS,
      refreshHistory: async () => undefined,
    } as WorkoutStore),
  );
  return (
    <SessionStore value={session}>
      <WorkoutContext value={workout}>{children}</WorkoutContext>
    </SessionStore>
  );
}

function Page({ children }: { children: ReactNode }) {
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
            <FigureSamples />
            <MarkSamples />
            <HintSamples />
          </View>
          <View style={[styles.column, isWide && styles.share]}>
            <SheetSamples onToast={toast.show} />
            <CalendarSamples />
            <SetSamples />
          </View>
        </View>
      </ScrollView>
      {toast.element}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { paddingHorizontal: 16, gap: 12 },
  columns: { flexDirection: 'row', gap: 24 },
  column: { gap: 16 },
  share: { flex: 1, minWidth: 0 },
});
