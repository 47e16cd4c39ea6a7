/*
 * Puts the app's package-update state on screen as JSON and offers buttons that change it. The
 * buttons work on the shared update store: they set a preview, clear it, start a refresh or force
 * an install mode. `useApkUpdate` then brings the resulting state back into the printed facts. No
 * update state is kept in the page itself.
 */
import { useRouter } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { apkInstaller } from '@/more/updates/apk/apkInstallerService';
import {
  forceApkInstallMode,
  previewApkUpdate,
  refreshApkUpdate,
} from '@/more/updates/apk/apkUpdateStore';
import { useApkUpdate } from '@/more/updates/apk/useApkUpdate';
import { APK_INFO_URL, apiBaseUrl } from '@/platform/build';
import { updates } from '@/platform/updates';
import { apkPreviews } from '@/samples/updates/apkPreviews';

/**
 * `origin` keeps the scheme, host and port and drops any path. `new URL` throws on a malformed
 * base address, and as this runs at module load, that would fail the import rather than a render.
 */
const PREVIEWS = apkPreviews(new URL(apiBaseUrl).origin);
/**
 * Passed to the refresh in place of an empty object, so the check runs with these two values given
 * explicitly.
 */
const OLD_BUILD = { runtimeVersion: '1', versionCode: null };

/** Shows every state of a package update through the app's own bar, row and sheet. */
export function ApkUpdatePage() {
  const router = useRouter();
  const { colors, ink } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const { mode, visible, dot, canInstall, state } = useApkUpdate();
  // `JSON.stringify` leaves out keys whose value is undefined, so a missing version code is turned
  // into null to stay in the printout.
  const facts = {
    platform: apkInstaller ? 'модуль установщика есть' : 'модуля нет (мост через браузер)',
    runtimeVersion: updates.runtimeVersion,
    versionCode: apkInstaller?.versionCode ?? null,
    apkInfo: APK_INFO_URL ?? 'API приложения',
    mode,
    visible,
    dot,
    canInstall,
    state: state.kind,
  };
  // The label doubles as the React key below, so the labels from `PREVIEWS` must differ from each
  // other and from the fixed ones.
  const buttons: (readonly [label: string, act: () => void])[] = [
    ...PREVIEWS.map(([label, preview]) => [label, () => previewApkUpdate(preview)] as const),
    ['Сбросить', () => previewApkUpdate(null)],
    ['Открыть «Ещё»', () => router.push('/more')],
    ['Проверить как есть', () => void refreshApkUpdate({})],
    ['Проверить как старая APK', () => void refreshApkUpdate(OLD_BUILD)],
    ['Как старая APK: через браузер', () => forceApkInstallMode('browser')],
    ['Как эта APK: установщик', () => forceApkInstallMode(null)],
  ];
  return (
    <ScrollView
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={[styles.page, { paddingTop: top + 16, paddingBottom: bottom + 24 }]}
    >
      <Text selectable style={[styles.facts, ink.text]}>
        {JSON.stringify(facts, null, 2)}
      </Text>
      <View style={styles.buttons}>
        {buttons.map(([label, act]) => (
          <Button key={label} kind="outlined" size="small" label={label} onPress={act} />
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: 16, gap: 16 },
  facts: { fontFamily: 'monospace', fontSize: 13, lineHeight: 18 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
