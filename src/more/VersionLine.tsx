import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { NBSP } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { currentRelease } from '@/more/updates/bundle/bundleUpdateStore';
import { WhatsNewSheet } from '@/more/updates/notes/WhatsNewSheet';
import { appVersion as versionName, buildNumber } from '@/platform/build';

/** Opens the notes of the running version when it has some. */
export function VersionLine() {
  const { ink } = useTheme();
  const [newsOpen, setNewsOpen] = useState(false);
  const release = currentRelease();
  const version = <Text style={[styles.version, ink.faint]}>{appVersion()}</Text>;
  if (!release.notes) return version;
  return (
    <>
      <Pressable
        accessibilityHint="Что нового в этой версии"
        onPress={() => setNewsOpen(true)}
        style={styles.button}
      >
        {version}
        <Text style={[styles.news, ink.muted]}>Что нового</Text>
      </Pressable>
      <WhatsNewSheet release={release} visible={newsOpen} onClose={() => setNewsOpen(false)} />
    </>
  );
}

export function appVersion(): string {
  const build = buildNumber && ` (сборка${NBSP}${buildNumber})`;
  return `Vandelorix ${versionName}${build}`.trim();
}

const styles = StyleSheet.create({
  version: { paddingTop: 16, textAlign: 'center', ...face('regular', 13) },
  button: { alignItems: 'center', gap: 2 },
  news: face('semibold', 13),
});
