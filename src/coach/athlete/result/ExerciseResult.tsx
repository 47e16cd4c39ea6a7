import { StyleSheet, View } from 'react-native';

import type { ExerciseResultRow } from '@/coach/athlete/result/resultAgainstPlan';
import { coachStyles } from '@/coach/ui/coachStyles';
import { useWorkout } from '@/engine/useWorkout';
import { dotsAtLineEnd, typo, nowrapRanges } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Badge } from '@/foundation/ui/Badge';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';

interface ExerciseResultProps {
  row: ExerciseResultRow;
  /** The workout is finished, so there is something to judge. */
  done: boolean;
  /** The workout had a plan. */
  planned: boolean;
}

export function ExerciseResult({ row, done, planned }: ExerciseResultProps) {
  const { colors, ink } = useTheme();
  const crowded = useIsCrowded();
  const name = useWorkout(store => store.catalogById.get(row.exerciseId)?.name);
  const isOpen = done && row.mark === 'not_done';
  const markColor = { on_plan: colors.accent, not_done: colors.faint }[row.mark as 'on_plan'];
  return (
    <View
      accessible
      style={[
        coachStyles.row,
        styles.row,
        { borderBottomColor: colors.border },
        isOpen && styles.notDone,
      ]}
    >
      <View style={crowded ? styles.stacked : styles.head}>
        <Text style={[coachStyles.rowTitle, styles.name, ink.text]}>
          {typo(name ?? 'Упражнение')}
        </Text>
        {done && row.record && <Badge edge={colors.record}>рекорд</Badge>}
        {done && (planned || row.mark !== 'on_plan') && (
          <Badge edge={markColor ?? colors.text} ink={markColor} dashed={isOpen}>
            {row.markText}
          </Badge>
        )}
      </View>
      {planned && row.plan && (
        <Text style={[styles.line, ink.muted]}>
          {dotsAtLineEnd(nowrapRanges(`план: ${row.plan}`))}
        </Text>
      )}
      {done && <Text style={[styles.line, ink.text]}>{dotsAtLineEnd(`факт: ${row.fact}`)}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: 4 },
  notDone: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 6 },
  stacked: { alignItems: 'flex-start', gap: 6 },
  name: { flexGrow: 1, flexShrink: 1 },
  line: { ...face('regular', 14), fontVariant: ['tabular-nums'] },
});
