import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { appVersion } from '@/more/appVersion';
import { currentRelease } from '@/more/updates/bundle/bundleUpdateStore';
import { WhatsNewSheet } from '@/more/updates/notes/WhatsNewSheet';

/** Opens the notes of the running version when it has some. */
export function VersionLine() {
  const { colors } = useTheme();
  const [newsOpen, setNewsOpen] = useState(false);
  const release = currentRelease();
  const version = <Text style={[styles.version, { color: colors.faint }]}>{appVersion()}</Text>;
  if (!release.notes) return version;
  return (
    <>
      <Pressable
        accessibilityHint="Что нового в этой версии"
        onPress={() => setNewsOpen(true)}
        style={styles.button}
      >
        {version}
        <Text style={[styles.news, { color: colors.muted }]}>Что нового</Text>
      </Pressable>
      <WhatsNewSheet release={release} visible={newsOpen} onClose={() => setNewsOpen(false)} />
    </>
  );
}

const styles = StyleSheet.create({
  version: { paddingTop: 16, textAlign: 'center', ...face('regular', 13) },
  button: { alignItems: 'center', gap: 2 },
  news: face('semibold', 13),
});
