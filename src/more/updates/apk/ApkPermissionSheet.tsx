import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { MainButton } from '@/foundation/ui/MainButton';
import { Sheet, SheetColumnContext } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useApkUpdate } from '@/more/updates/apk/useApkUpdate';

const STEPS = [
  'Нажмите «Открыть настройки».',
  'Включите «Разрешить установку из этого источника».',
  'Вернитесь назад — установка продолжится сама.',
];
const COLUMN_WIDTH = 448;

/** Leads through the system's question whether the app may install packages. */
export function ApkPermissionSheet() {
  const { colors, ink } = useTheme();
  const { permissionSheet, openInstallSettings, closePermission } = useApkUpdate();
  const { isWide, width } = useFoldLayout();
  const column = useMemo(
    () => (isWide ? { left: Math.max(0, width - COLUMN_WIDTH), dimOutside: true } : null),
    [isWide, width],
  );
  return (
    <SheetColumnContext value={column}>
      <Sheet
        visible={permissionSheet}
        title="Разрешите установку"
        subtitle="Android спрашивает это один раз"
        onClose={closePermission}
      >
        {STEPS.map((text, index) => (
          <View key={text} style={styles.step}>
            <View style={[styles.badge, { backgroundColor: colors.panelSoft }]}>
              <Text allowFontScaling={false} style={[styles.number, ink.text]}>
                {index + 1}
              </Text>
            </View>
            <Text style={[styles.text, ink.text]}>{typo(text)}</Text>
          </View>
        ))}
        <View style={styles.buttons}>
          <MainButton label="Открыть настройки" onPress={openInstallSettings} />
          <Button kind="quiet" label="Не сейчас" onPress={closePermission} />
        </View>
      </Sheet>
    </SheetColumnContext>
  );
}

const styles = StyleSheet.create({
  step: { ...inRow, gap: 12, minHeight: 44 },
  badge: { ...centred, width: 32, height: 32, borderRadius: 16 },
  number: face('heavy', 15),
  text: { flex: 1, ...face('regular', 15) },
  buttons: { paddingTop: 12, gap: 4 },
});
