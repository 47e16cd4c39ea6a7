import { StyleSheet, View } from 'react-native';

import { useHasWaitedLong } from '@/engine/useHasWaitedLong';
import { dayUnlessToday } from '@/foundation/language/dayAndTime';
import { face } from '@/foundation/theme/face';
import { radius, spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { Text } from '@/foundation/ui/Text';

interface ListNoticesProps {
  /** When the shown rows were fetched, if they can't be loaded anew. */
  shownAt: number | null;
  trouble: string;
  /** Plans and comments that wait for the server. */
  waiting: number;
}

export function ListNotices({ shownAt, trouble, waiting }: ListNoticesProps) {
  const { colors, ink } = useTheme();
  const isHeldUp = useHasWaitedLong(waiting > 0);
  if (shownAt === null && !isHeldUp) return null;
  return (
    <View style={styles.notices}>
      {shownAt !== null && (
        <View accessibilityLiveRegion="polite" style={styles.offline}>
          <DashedOutline color={colors.controlBorder} radius={radius.sm} />
          <Text style={[styles.text, ink.muted]}>
            {trouble} · показано на {clock(shownAt)}
          </Text>
        </View>
      )}
      {isHeldUp && (
        <Text accessibilityLiveRegion="polite" style={[styles.text, ink.muted]}>
          {`Ждут отправки: ${waiting}`}
        </Text>
      )}
    </View>
  );
}

/** "9:05", "9:05, вчера" */
function clock(at: number): string {
  const date = new Date(at);
  return `${date.getHours()}:${String(date.getMinutes()).padStart(2, '0')}${dayUnlessToday(date)}`;
}

const styles = StyleSheet.create({
  notices: { paddingHorizontal: spacing.page, paddingBottom: 8, gap: 8 },
  offline: { paddingHorizontal: 12, paddingVertical: 8 },
  text: { ...face('semibold', 14), fontVariant: ['tabular-nums'] },
});
