import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { appVersion } from '@/more/appVersion';

/** `onNews` only when the running version has something to tell of itself. */
export function VersionLine({ onNews }: { onNews?: () => void }) {
  const { colors } = useTheme();
  const version = <Text style={[styles.version, { color: colors.faint }]}>{appVersion()}</Text>;
  if (!onNews) return version;
  return (
    <Pressable accessibilityHint="Что нового в этой версии" onPress={onNews} style={styles.button}>
      {version}
      <Text style={[styles.news, { color: colors.muted }]}>Что нового</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  version: { paddingTop: 16, textAlign: 'center', ...face('regular', 13) },
  button: { alignItems: 'center', gap: 2 },
  news: face('semibold', 13),
});
