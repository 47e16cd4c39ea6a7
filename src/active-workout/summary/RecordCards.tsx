import { StyleSheet, View } from 'react-native';

import type { RecordCard } from '@/active-workout/summary/exerciseResults';
import { closingDots, NBSP, typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import { useSurface, useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

const TROPHY =
  'M8 4h8v5a4 4 0 0 1-8 0zM8 5.5H4.5V7A3.5 3.5 0 0 0 8 10.5M16 5.5h3.5V7a3.5 3.5 0 0 1-3.5 3.5M12 13v4M8.5 20h7M10 20l.5-3h3l.5 3';

export function RecordCards({ records }: { records: readonly RecordCard[] }) {
  const { colors, radius } = useTheme();
  const surface = useSurface();
  const text = useWorkoutStyles();
  return records.map(({ id, title, details }) => (
    <View key={id} accessible style={[surface, styles.card, { borderRadius: radius.xl }]}>
      <View style={[styles.badge, { backgroundColor: colors.record }]}>
        <LineIcon path={TROPHY} color={colors.onRecord} size={22} stroke={2} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
        <Text style={[text.muted, styles.details]}>
          {/* No line begins with a dot, and the gain stays beside what it adds to. */}
          {closingDots(typo(details)).replace(', +', `,${NBSP}+`)}
        </Text>
      </View>
    </View>
  ));
}

const styles = StyleSheet.create({
  card: { padding: 14, flexDirection: 'row', alignItems: 'center', gap: 14 },
  badge: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  title: face('heavy', 16),
  details: { lineHeight: 20 },
});
