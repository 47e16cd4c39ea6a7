import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useA11y } from '@/foundation/settings/useA11y';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { Toggle } from '@/foundation/ui/Toggle';
import { BoostChoice } from '@/more/settings/vision/BoostChoice';
import { readAs } from '@/platform/accessibility';

/** What the app does on top of the phone's own settings. */
export function AppVisionRows() {
  const { colors } = useTheme();
  const { settings, update } = useAppSettings();
  const byPhone = useA11y().system.highContrast;
  return (
    <Group>
      <View style={styles.boost}>
        <Text style={[styles.title, { color: colors.text }]}>Текст в тренировке</Text>
        <BoostChoice value={settings.textBoost} onChange={textBoost => update({ textBoost })} />
      </View>
      <Row
        divider
        title="Крупные кнопки"
        hint="Текущий подход карточкой, кнопки − и + по 64"
        right={
          <Toggle
            label="Крупные кнопки"
            value={settings.bigButtons}
            onChange={bigButtons => update({ bigButtons })}
          />
        }
      />
      <Row
        divider
        title="Повышенный контраст"
        hint={byPhone ? 'Включён в настройках Android' : typo('Только в Vandelorix')}
        right={
          byPhone ? (
            <SwitchedOn />
          ) : (
            <Toggle
              label="Повышенный контраст"
              value={settings.highContrast}
              onChange={highContrast => update({ highContrast })}
            />
          )
        }
      />
    </Group>
  );
}

/** Looks like a switch that is on and cannot be moved. */
function SwitchedOn() {
  const { colors } = useTheme();
  return (
    <View
      {...readAs('Повышенный контраст включён в настройках телефона')}
      style={[styles.track, { backgroundColor: colors.accent }]}
    >
      <View style={[styles.thumb, { backgroundColor: colors.panel }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  boost: { paddingHorizontal: 16, paddingVertical: 12, gap: 10 },
  title: face('semibold', 15),
  track: {
    width: 50,
    height: 30,
    padding: 3,
    borderRadius: 15,
    alignItems: 'flex-end',
    opacity: 0.6,
  },
  thumb: { width: 24, height: 24, borderRadius: 12 },
});
