/*
 * Draws one settings row from the view that useApkUpdate supplies, and nothing at all while it
 * gives no view or says the row isn't wanted. Title, hint and progress share a growing column, and
 * the button that calls `run` sits beside that column or, with large text, below it.
 */
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { useRowDivider } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { ApkButton, ApkProgress, ApkTitle } from '@/more/updates/apk/ApkUpdateParts';
import { useApkUpdate } from '@/more/updates/apk/useApkUpdate';

/** The offered package among the settings, also during a workout and after its bar was closed. */
export function ApkUpdateRow({ divider }: { divider: boolean }) {
  const { ink } = useTheme();
  const large = useLargeText();
  const line = useRowDivider();
  const { view, row, run } = useApkUpdate();
  // The hooks all run above this return, because React needs them in the same order on each
  // render.
  if (!row || !view) return null;
  // Built once and placed in one of two spots: `!large` and `large` exclude each other, so it
  // can't appear twice.
  const button = <ApkButton view={view} run={run} />;
  return (
    <View accessibilityLiveRegion="polite" style={[styles.row, divider && line]}>
      <View style={styles.line}>
        <View style={styles.words}>
          <ApkTitle view={view} row />
          <Text style={[styles.hint, ink.faint]}>{typo(view.rowHint)}</Text>
          <ApkProgress view={view} />
        </View>
        {!large && button}
      </View>
      {large && button}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 58, paddingHorizontal: 16, paddingVertical: 10, gap: 10 },
  line: { ...inRow, flexGrow: 1, gap: 12 },
  words: { flex: 1, gap: 2 },
  hint: face('regular', 12),
});
