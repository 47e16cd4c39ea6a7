import { StyleSheet, View } from 'react-native';

import { FittedNumber } from '@/body/training/FittedNumber';
import { deltaColor, deltaOf, rowNote } from '@/body/training/massChange';
import type { BodyGroup, TissueMasses } from '@/body/training/segmentPoints';
import { typo } from '@/foundation/language/russian';
import { formatVolume } from '@/foundation/language/units';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { readAsProps } from '@/platform/accessibility';
import { groupLabels, type GroupTotals } from '@/training-data/strength';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface PairRowProps {
  group: BodyGroup;
  totals: GroupTotals[BodyGroup] | null;
  before: TissueMasses;
  after: TissueMasses;
}

/** One body group: its training, and how its muscle and fat have changed. */
export function BodyGroupRow({ group, totals, before, after }: PairRowProps) {
  const { colors, ink } = useTheme();
  const text = useProgressStyles();
  const scale = useTextScale();
  const crowded = useIsCrowded();
  const muscle = deltaOf(after.muscle, before.muscle);
  const fat = deltaOf(after.fat, before.fat);
  const note = rowNote(totals, muscle, fat);
  const changes = [
    { tissue: 'muscle', change: muscle },
    { tissue: 'fat', change: fat },
  ] as const;
  return (
    <View
      {...readAsProps(`${groupLabels[group]}: ${note || 'нет данных'}`)}
      style={[styles.group, { borderTopColor: colors.panelSoft }]}
    >
      <View style={[styles.row, crowded && styles.wrapping]}>
        <Text style={[styles.label, { width: crowded ? '100%' : 66 * scale, color: colors.text }]}>
          {groupLabels[group]}
        </Text>
        <Text
          numberOfLines={1}
          adjustsFontSizeToFit
          style={[
            styles.training,
            crowded && styles.below,
            tabular,
            totals?.workouts ? ink.text : ink.faint,
          ]}
        >
          {trainingCell(totals)}
        </Text>
        {changes.map(({ tissue, change }) => (
          <FittedNumber
            key={tissue}
            width={crowded ? 76 : 66}
            color={deltaColor(change, tissue, colors)}
          >
            {change?.text ?? '—'}
          </FittedNumber>
        ))}
      </View>
      {note !== '' && <Text style={[text.small, styles.note]}>{typo(note)}</Text>}
    </View>
  );
}

function trainingCell(totals: PairRowProps['totals']): string {
  if (!totals) return '—';
  if (totals.workouts === 0) return 'нет';
  return totals.volume > 0
    ? `${totals.workouts} · ${formatVolume(totals.volume)}`
    : String(totals.workouts);
}

const styles = StyleSheet.create({
  group: { paddingVertical: 8, borderTopWidth: 1 },
  row: { flexDirection: 'row', alignItems: 'baseline' },
  wrapping: { flexWrap: 'wrap' },
  label: face('bold', 14),
  training: { flex: 1, minWidth: 0, ...face('regular', 13) },
  below: { flexBasis: 80 },
  note: { marginTop: 2, lineHeight: 16 },
});
