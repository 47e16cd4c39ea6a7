/*
 * Lays out the exercise, superset and plate samples in one theme or in dark and light together.
 * The column choice is local state, while the unit choice goes through the app's settings.
 * `SamplePage` supplies the theme and text size around the columns, and `CellStepperProvider`
 * wraps both the cards and the bar in the foot, so that they share one provider.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { KeyboardStickyView } from 'react-native-keyboard-controller';

import type { UnitSystem } from '@/foundation/language/units';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { ThemeScope } from '@/foundation/theme/ThemeProvider';
import { useTheme } from '@/foundation/theme/useTheme';
import { GroupTitle } from '@/foundation/ui/Group';
import { Segmented } from '@/foundation/ui/Segmented';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { SampleExercises } from '@/samples/cards/SampleExercises';
import { SamplePlates } from '@/samples/cards/SamplePlates';
import { SampleSupersets } from '@/samples/cards/SampleSupersets';
import { SamplePage } from '@/samples/SamplePage';
import { CellStepperBar, CellStepperProvider } from '@/workout-ui/set/CellStepper';

/**
 * `as const` keeps the ids as literals; the state type in `CardsPage` is derived from them.
 */
const COLUMNS = [
  { id: 'one', label: 'Одна тема' },
  { id: 'both', label: 'Обе темы' },
] as const;
const UNITS = [
  { id: 'metric', label: 'Килограммы' },
  { id: 'imperial', label: 'Фунты' },
] as const;

/** Two columns beside each other are still as wide as a phone. */
const PHONE = 412;

/** Every card of a workout in all its states, for trying them by hand. */
export function CardsPage() {
  const { isWide } = useFoldLayout();
  const { settings, update } = useAppSettings();
  // The fold layout only picks the first value. Unfolding the device later leaves the chosen
  // columns as they are.
  const [columns, setColumns] = useState<(typeof COLUMNS)[number]['id']>(isWide ? 'both' : 'one');
  return (
    <CellStepperProvider>
      <SamplePage
        switches={
          <>
            <Segmented options={COLUMNS} value={columns} onChange={setColumns} />
            <Segmented<UnitSystem>
              options={UNITS}
              value={settings.units}
              onChange={units => update({ units })}
            />
          </>
        }
        foot={
          <KeyboardStickyView>
            <CellStepperBar />
          </KeyboardStickyView>
        }
      >
        <Columns both={columns === 'both'} />
      </SamplePage>
    </CellStepperProvider>
  );
}

/**
 * Rendered inside `SamplePage`, so `useTheme` gives the theme chosen there, which a single column
 * follows. With both shown, the two names are fixed and the page's theme switch does not pick
 * them.
 */
function Columns({ both }: { both: boolean }) {
  const { themeName } = useTheme();
  // Stays 0 until the first layout event, so the columns start with no width and get their real
  // one on the next render.
  const [room, setRoom] = useState(0);
  // The number of names divides the room. With both themes, a room of 1000 gives max(500, 412) =
  // 500 each; a room of 600 gives max(300, 412) = 412 each, 824 in all, which scrolls sideways.
  // One theme in a room of 360 takes all 360.
  const shown = both ? (['dark', 'light'] as const) : [themeName];
  return (
    <ScrollView horizontal onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}>
      {shown.map(name => (
        <ThemeScope key={name} themeName={name}>
          <Column width={Math.max(room / shown.length, Math.min(room, PHONE))} />
        </ThemeScope>
      ))}
    </ScrollView>
  );
}

/**
 * Separate from `Columns` because `useTheme` has to run beneath the `ThemeScope` to return that
 * column's colours.
 */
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
  column: { paddingHorizontal: 16, paddingBottom: 24, gap: 12 },
});
