import { StyleSheet } from 'react-native';

import { useA11y } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Row, useRowDivider } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { onOff, textSizeLabel } from '@/more/settings/vision/visionTexts';
import { androidApiLevel, openAppSettings } from '@/platform/links';

/** What the phone itself asks for; only to be read. */
export function SystemVisionRows() {
  const { system } = useA11y();
  return (
    <Group>
      <Row title="Размер текста" value={textSizeLabel(system.fontScale)} />
      <Row divider title="Жирный шрифт" value={onOff(system.boldText)} />
      <Row divider wrapTitle title="Повышенный контраст" value={onOff(system.highContrast)} />
      <Row
        divider
        wrapTitle
        title="Меньше прозрачности"
        value={onOff(system.reduceTransparency, true)}
      />
      <Row divider title="Меньше движения" value={onOff(system.reduceMotion, true)} />
      {androidApiLevel !== null && <SettingsLink />}
    </Group>
  );
}

function SettingsLink() {
  const { colors, ink } = useTheme();
  const line = useRowDivider();
  return (
    <Pressable
      accessibilityRole="link"
      pressedLook="row"
      onPress={() => {
        openAppSettings().catch(() => {}); // Some phones have no such page.
      }}
      style={[styles.link, line]}
    >
      <Text style={[styles.words, ink.now]}>Открыть настройки Android</Text>
      <Chevron color={colors.now} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { ...inRow, minHeight: 54, paddingHorizontal: 16, paddingVertical: 10, gap: 12 },
  words: { flex: 1, ...face('semibold', 15) },
});
