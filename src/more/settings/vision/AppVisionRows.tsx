import { StyleSheet, View } from 'react-native';

import { useA11y } from '@/foundation/settings/useA11y';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { BoostChoice } from '@/more/settings/vision/BoostChoice';
import { SwitchRow } from '@/more/SwitchRow';
import { readAsProps } from '@/platform/accessibility';

/** What the app does on top of the phone's own settings. */
export function AppVisionRows() {
  const { ink } = useTheme();
  const { settings, update } = useAppSettings();
  const byPhone = useA11y().system.highContrast;
  return (
    <Group>
      <View style={styles.boost}>
        <Text style={[styles.title, ink.text]}>Текст в тренировке</Text>
        <BoostChoice value={settings.textBoost} onChange={textBoost => update({ textBoost })} />
      </View>
      <SwitchRow
        divider
        title="Крупные кнопки"
        hint="Текущий подход карточкой, кнопки − и + по 64"
        value={settings.bigButtons}
        onChange={bigButtons => update({ bigButtons })}
      />
      {byPhone ? (
        <Row
          divider
          title="Повышенный контраст"
          hint="Включён в настройках Android"
          right={<SwitchedOn />}
        />
      ) : (
        <SwitchRow
          divider
          title="Повышенный контраст"
          hint="Только в Vandelorix"
          value={settings.highContrast}
          onChange={highContrast => update({ highContrast })}
        />
      )}
    </Group>
  );
}

/** Looks like a switch that is on; a real one would seem to screen readers as if it could be moved. */
function SwitchedOn() {
  const { colors } = useTheme();
  return (
    <View
      {...readAsProps('Повышенный контраст включён в настройках телефона')}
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
