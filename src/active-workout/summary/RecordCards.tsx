import { StyleSheet, View } from 'react-native';

import type { recordCards } from '@/active-workout/summary/exerciseResults';
import { dotsAtLineEnd, NBSP, typo } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

const TROPHY =
  'M8 4h8v5a4 4 0 0 1-8 0zM8 5.5H4.5V7A3.5 3.5 0 0 0 8 10.5M16 5.5h3.5V7a3.5 3.5 0 0 1-3.5 3.5M12 13v4M8.5 20h7M10 20l.5-3h3l.5 3';

export function RecordCards({ records }: { records: ReturnType<typeof recordCards> }) {
  const { colors, ink } = useTheme();
  const text = useWorkoutStyles();
  return records.map(({ id, title, details }) => (
    <Panel key={id} accessible style={styles.card}>
      <View style={[styles.badge, { backgroundColor: colors.record }]}>
        <LineIcon path={TROPHY} color={colors.onRecord} size={22} stroke={2} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.title, ink.text]}>{title}</Text>
        <Text style={[text.muted, styles.details]}>
          {/* No line begins with a dot, and the gain stays beside what it adds to. */}
          {dotsAtLineEnd(typo(details)).replace(', +', `,${NBSP}+`)}
        </Text>
      </View>
    </Panel>
  ));
}

const styles = StyleSheet.create({
  card: { ...inRow, borderRadius: radius.xl, gap: 14 },
  badge: { ...centred, width: 44, height: 44, borderRadius: 22 },
  words: { flex: 1, gap: 2 },
  title: face('heavy', 16),
  details: { lineHeight: 20 },
});
