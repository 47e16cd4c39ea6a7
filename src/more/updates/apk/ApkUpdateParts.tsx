import { StyleSheet, View } from 'react-native';

import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import type { ApkUpdateView } from '@/more/updates/apk/apkUpdateTexts';
import { DownloadBar } from '@/more/updates/apk/DownloadBar';
import type { ApkUpdateHandle } from '@/more/updates/apk/useApkUpdate';

export function ApkTitle({ view, row = false }: { view: ApkUpdateView; row?: boolean }) {
  const { colors, ink } = useTheme();
  const iconSize = Math.round(18 * useTextScale('heading'));
  return (
    <View style={styles.title}>
      {view.error && <WarningIcon color={colors.danger} size={iconSize} />}
      <Text style={[styles.words, row ? styles.rowTitle : styles.barTitle, ink.text]}>
        {view.title}
      </Text>
    </View>
  );
}

export function ApkProgress({ view: { progress } }: { view: ApkUpdateView }) {
  if (progress === null) return null;
  return (
    <View style={styles.progress}>
      <DownloadBar label="Скачивание" percent={Math.round(progress * 100)} />
    </View>
  );
}

/** With large text it stands on a line of its own. */
export function ApkButton({ view, run }: { view: ApkUpdateView; run: ApkUpdateHandle['run'] }) {
  const large = useLargeText();
  const { action } = view;
  if (!action) return null;
  return (
    <Button
      kind={action.primary ? 'main' : 'outlined'}
      size="small"
      lines={large ? undefined : 1}
      label={action.label}
      icon={action.external ? OutsideIcon : undefined}
      accessibilityHint={action.external ? 'Откроется браузер' : undefined}
      onPress={() => run(action.run)}
    />
  );
}

function WarningIcon(props: { color: string; size: number }) {
  return <LineIcon {...props} path="M12 4L2.8 20h18.4zM12 10v4.2M12 17v.1" />;
}

function OutsideIcon(props: { color: string; size?: number }) {
  return <LineIcon {...props} path="M14 4h6v6M20 4l-9 9M18 14.5V20H4V6h5.5" />;
}

const styles = StyleSheet.create({
  title: { ...inRow, gap: 6 },
  words: { flexShrink: 1 },
  progress: { paddingTop: 6 },
  barTitle: face('bold', 15),
  rowTitle: face('bold', 16),
});
