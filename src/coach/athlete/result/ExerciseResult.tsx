import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { coachStyles } from '@/coach/athlete/CoachAtoms';
import type { ExerciseResultRow } from '@/coach/athlete/result/resultAgainstPlan';
import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/icons/Glyphs';
import { Text } from '@/foundation/ui/Text';
import { useCrowded } from '@/foundation/useCrowded';

interface ExerciseResultProps {
  row: ExerciseResultRow;
  /** The workout is finished, so there is something to judge. */
  done: boolean;
}

export function ExerciseResult({ row, done }: ExerciseResultProps) {
  const { colors } = useTheme();
  const crowded = useCrowded();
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
        <Text style={[coachStyles.rowTitle, styles.name, { color: colors.text }]}>
          {typo(name ?? 'Упражнение')}
        </Text>
        {done && row.record && (
          <Badge color={colors.record} ink={colors.text}>
            рекорд
          </Badge>
        )}
        {done && (
          <Badge color={markColor ?? colors.text} dashed={isOpen}>
            {row.markText}
          </Badge>
        )}
      </View>
      {row.plan && (
        <Text style={[styles.line, { color: colors.muted }]}>{`план: ${row.plan}`}</Text>
      )}
      {done && <Text style={[styles.line, { color: colors.text }]}>{`факт: ${row.fact}`}</Text>}
    </View>
  );
}

interface BadgeProps {
  color: string;
  /** Of the words, where the colour of the edge could not be read. */
  ink?: string;
  dashed?: boolean;
  children: ReactNode;
}

function Badge({ color, ink = color, dashed = false, children }: BadgeProps) {
  return (
    <View style={[styles.badge, { borderColor: dashed ? 'transparent' : color }]}>
      {dashed && <DashedOutline color={color} radius={BADGE_RADIUS} width={1} />}
      <Text style={[styles.badgeText, { color: ink }]}>{children}</Text>
    </View>
  );
}

const BADGE_RADIUS = 12;

const styles = StyleSheet.create({
  row: { gap: 4 },
  notDone: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 6 },
  stacked: { alignItems: 'flex-start', gap: 6 },
  name: { flexGrow: 1, flexShrink: 1 },
  line: { ...face('regular', 14), fontVariant: ['tabular-nums'] },
  badge: { paddingHorizontal: 8, paddingVertical: 1, borderWidth: 1, borderRadius: radius.pill },
  badgeText: { ...face('bold', 12), fontVariant: ['tabular-nums'] },
});
