/*
 * Lets the user set up the rest timer, the automatic end of a rest and the counting of workout
 * time. Values are read from the app settings. Two rows open sheets, and one piece of state names
 * the open one, so at most one is visible. The rest timer is switched through the workout store,
 * whereas the other choices made here are written with update.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { RestSettingsSheet, stopOptions } from '@/active-workout/rest/RestSettingsSheet';
import { useWorkout } from '@/engine/useWorkout';
import type { AppSettings } from '@/foundation/settings/appSettings';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Option } from '@/foundation/ui/Option';
import { Row } from '@/foundation/ui/Row';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { Toggle } from '@/foundation/ui/Toggle';
import { MoreSubpage } from '@/more/MoreSubpage';
import { SwitchRow } from '@/more/SwitchRow';

/**
 * Null is a real choice, "never", and not a missing value. It is tested strictly, so a number is
 * always shown with its unit, for example 5 as "5 мин".
 */
const stopText = (minutes: AppSettings['restAutoStop']) =>
  minutes === null ? 'Никогда' : `${minutes} мин`;

export function TimersScreen() {
  const { colors, ink } = useTheme();
  const { settings, update } = useAppSettings();
  // The switch for the rest timer shows settings.restTimerEnabled but reports its change to this
  // store action, so both have to stay in agreement for the switch to follow the press.
  const setRestTimerEnabled = useWorkout(store => store.setRestTimerEnabled);
  // Null means that both sheets are closed. They stay mounted all the same and are told by their
  // visible flag when to show.
  const [sheet, setSheet] = useState<'rest' | 'stop' | null>(null);
  const close = () => setSheet(null);

  return (
    <>
      <MoreSubpage>
        <Text accessibilityRole="header" style={[styles.title, ink.text]}>
          Таймеры
        </Text>
        <Group>
          {/* Beside the row, not in it: a screen reader finds no switch inside of a button. */}
          <View style={styles.restTimer}>
            <Row
              title="Таймер отдыха"
              hint="Запускать после каждого подхода"
              chevron={false}
              onPress={() => setSheet('rest')}
              style={styles.grow}
            />
            <Toggle
              label="Таймер отдыха"
              activeColor={colors.primaryButton}
              value={settings.restTimerEnabled}
              onChange={setRestTimerEnabled}
            />
          </View>
          <Row
            divider
            title="Останавливать отдых"
            hint="После конца окна отдыха"
            value={stopText(settings.restAutoStop)}
            onPress={() => setSheet('stop')}
          />
          <SwitchRow
            divider
            wrapTitle
            title="Считать длительность тренировки"
            activeColor={colors.primaryButton}
            value={settings.workoutTimerEnabled}
            onChange={workoutTimerEnabled => update({ workoutTimerEnabled })}
          />
        </Group>
      </MoreSubpage>
      <RestSettingsSheet visible={sheet === 'rest'} onClose={close} />
      <Sheet visible={sheet === 'stop'} title="Останавливать отдых" onClose={close}>
        {stopOptions.map(minutes => (
          <Option
            key={minutes}
            title={stopText(minutes)}
            on={minutes === settings.restAutoStop}
            onPress={() => {
              // A choice takes effect at once and closes the sheet; there is no separate
              // confirmation. The row behind it then shows the new value, as its text comes from
              // the same setting and the same stopText.
              update({ restAutoStop: minutes });
              close();
            }}
          />
        ))}
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({
  title: { paddingBottom: 8, ...face('heavy', 28) },
  restTimer: { ...inRow, paddingRight: 16 },
  grow: { flex: 1 },
});
