import { type ReactNode, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { KeyboardStickyView } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { ThemeName } from '@/foundation/palettes';
import { ThemeScope } from '@/foundation/ThemeProvider';
import { GroupTitle } from '@/foundation/ui/Group';
import { Segmented } from '@/foundation/ui/Segmented';
import type { UnitSystem } from '@/foundation/units';
import { A11yContext, useA11y } from '@/foundation/useA11y';
import { useAppSettings } from '@/foundation/useAppSettings';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useTheme } from '@/foundation/useTheme';
import { CellStepperBar, CellStepperProvider } from '@/workout-ui/CellStepper';
import { SampleExercises } from '@/workout-ui/samples/SampleExercises';
import { SamplePlates } from '@/workout-ui/samples/SamplePlates';
import { SampleSupersets } from '@/workout-ui/samples/SampleSupersets';

const THEMES = [
  { id: 'dark', label: 'Тёмная' },
  { id: 'light', label: 'Светлая' },
  { id: 'both', label: 'Обе' },
] as const;
const UNITS = [
  { id: 'metric', label: 'Килограммы' },
  { id: 'imperial', label: 'Фунты' },
] as const;
const SIZES = [
  { id: '0.8', label: '0,8' },
  { id: '1', label: '1' },
  { id: '1.3', label: '1,3' },
  { id: '1.5', label: '1,5' },
  { id: '2', label: '2' },
] as const;

/** Two columns beside each other are still as wide as a phone. */
const PHONE = 412;

/** Every card of a workout in all its states, for trying them by hand. */
export function CardsPage() {
  const { themeName } = useTheme();
  const { isWide } = useFoldLayout();
  const { settings, update } = useAppSettings();
  const [theme, setTheme] = useState<(typeof THEMES)[number]['id']>(isWide ? 'both' : themeName);
  const [size, setSize] = useState<(typeof SIZES)[number]['id']>('1');
  const [room, setRoom] = useState(0);
  const shown: ThemeName[] = theme === 'both' ? ['dark', 'light'] : [theme];

  return (
    <TextSize scale={Number(size)}>
      <ThemeScope themeName={shown[0] ?? 'dark'}>
        <Page>
          <View style={styles.looks}>
            <Segmented options={THEMES} value={theme} onChange={setTheme} />
            <Segmented<UnitSystem>
              options={UNITS}
              value={settings.units}
              onChange={units => update({ units })}
            />
            <Segmented options={SIZES} value={size} onChange={setSize} />
          </View>
          <ScrollView horizontal onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}>
            {shown.map(name => (
              <ThemeScope key={name} themeName={name}>
                <Column width={Math.max(room / shown.length, Math.min(room, PHONE))} />
              </ThemeScope>
            ))}
          </ScrollView>
        </Page>
      </ThemeScope>
    </TextSize>
  );
}

function TextSize({ scale, children }: { scale: number; children: ReactNode }) {
  const a11y = useA11y();
  const state = useMemo(() => ({ ...a11y, fontScale: scale }), [a11y, scale]);
  return <A11yContext value={state}>{children}</A11yContext>;
}

function Page({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <CellStepperProvider>
      <View style={[styles.page, { paddingTop: top, backgroundColor: colors.background }]}>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: bottom + 96 }}
        >
          {children}
        </ScrollView>
        <KeyboardStickyView>
          <CellStepperBar />
        </KeyboardStickyView>
      </View>
    </CellStepperProvider>
  );
}

function Column({ width }: { width: number }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.column, { width, backgroundColor: colors.background }]}>
      <GroupTitle heading>Упражнения</GroupTitle>
      <SampleExercises />
      <GroupTitle heading>Суперсеты</GroupTitle>
      <SampleSupersets />
      <GroupTitle heading>Блины</GroupTitle>
      <SamplePlates />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  looks: { gap: 8, padding: 16 },
  column: { paddingHorizontal: 16, paddingBottom: 24, gap: 12 },
});
