import { StyleSheet, View } from 'react-native';

import { NBSP } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { ApkButton, ApkProgress, ApkTitle } from '@/more/updates/apk/ApkUpdateParts';
import type { ApkUpdateView } from '@/more/updates/apk/apkUpdateTexts';
import { useApkUpdate } from '@/more/updates/apk/useApkUpdate';
import { NewsLink } from '@/more/updates/notes/NewsLink';
import { HideButton, UpdateCard } from '@/more/updates/UpdateCard';

/** Leads to a newer package of the app from under every section. */
export function ApkUpdateBar() {
  const large = useLargeText();
  const { state, view, visible, run, dismiss } = useApkUpdate();
  if (!visible || !view || state.kind === 'none') return null;
  const button = <ApkButton view={view} run={run} />;
  return (
    <UpdateCard accessibilityLiveRegion="polite">
      <View style={styles.row}>
        <View style={styles.words}>
          <ApkTitle view={view} />
          <Hint view={view} version={state.info.version} />
          <ApkProgress view={view} />
        </View>
        {!large && button}
        {view.hideable && <HideButton onPress={dismiss} />}
      </View>
      {large && button}
    </UpdateCard>
  );
}

function Hint({ view: { notes, barHint }, version }: { view: ApkUpdateView; version: string }) {
  const { ink } = useTheme();
  const look = [styles.hint, ink.muted];
  if (!notes) return <Text style={look}>{barHint}</Text>;
  return (
    <View style={styles.hints}>
      <NewsLink label={`Что нового в${NBSP}${version}`} release={{ version, notes }} />
      {/* On its own, so that no line begins with the dot. */}
      <Text style={look}>{' · '}</Text>
      <Text style={look}>{barHint}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, gap: 8 },
  words: { flex: 1, gap: 2 },
  hints: { flexDirection: 'row', flexWrap: 'wrap' },
  hint: face('regular', 13),
});
