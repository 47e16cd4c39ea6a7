import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { useRowDivider } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import type { TransferView } from '@/more/settings/watch/transferTexts';

/** Shows how far the watch app has been sent to the watch. */
export function TransferCard({ state }: { state: TransferView }) {
  const { colors } = useTheme();
  const line = useRowDivider();
  const { title, hint, percent } = state;
  return (
    <View style={[styles.card, line]}>
      <View style={styles.head}>
        <Text accessibilityLiveRegion="polite" style={[styles.title, { color: colors.accent }]}>
          {title}
        </Text>
        {percent !== undefined && (
          <Text style={[styles.percent, { color: colors.accent }]}>{`${percent} %`}</Text>
        )}
      </View>
      <Bar {...state} />
      <Text style={[styles.hint, { color: colors.muted }]}>{hint}</Text>
    </View>
  );
}

function Bar({ title, percent, retry }: TransferView) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const isKnown = percent !== undefined;
  if (!isKnown && (retry || reduceMotion)) return null;
  const fill = { backgroundColor: colors.accent };
  return (
    <View
      role="progressbar"
      aria-label={title}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={[styles.track, { backgroundColor: colors.panelSoft }]}
    >
      {isKnown ? (
        <View style={[styles.fill, fill, { width: `${percent}%` }]} />
      ) : (
        <Animated.View style={[styles.fill, styles.sliding, fill]} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 16, paddingVertical: 14, gap: 8 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  title: { flex: 1, ...face('bold', 15) },
  percent: { ...face('bold', 15), fontVariant: ['tabular-nums'] },
  hint: face('regular', 13),
  track: { height: 7, borderRadius: 4, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 4 },
  sliding: {
    width: '26%',
    animationName: { from: { left: '0%' }, to: { left: '74%' } },
    animationDuration: 1000,
    animationIterationCount: 'infinite',
    animationDirection: 'alternate',
  },
});
