import { StyleSheet, View } from 'react-native';

import { FittedNumber } from '@/body/training/FittedNumber';
import { workoutsWord } from '@/foundation/language/russian';
import { formatVolume } from '@/foundation/language/units';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { readAsProps } from '@/platform/accessibility';
import { GROUPS, groupLabels, type GroupTotals } from '@/training-data/strength';

/** What was lifted by body group; the longest bar belongs to the most trained one. */
export function GroupVolumes({ totals }: { totals: GroupTotals }) {
  const largest = Math.max(1, ...GROUPS.map(group => totals[group].volume));
  return (
    <View style={styles.groups}>
      {GROUPS.map(group => (
        <GroupRow key={group} group={group} totals={totals[group]} largest={largest} />
      ))}
    </View>
  );
}

interface GroupRowProps {
  group: keyof GroupTotals;
  totals: GroupTotals[keyof GroupTotals];
  /** The volume of the most trained group. */
  largest: number;
}

function GroupRow({ group, totals: { workouts, volume }, largest }: GroupRowProps) {
  const label = groupLabels[group];
  const count = workoutsWord(workouts);
  const { colors, ink } = useTheme();
  const scale = useTextScale();
  // Large words need the room of the bar, and a line each.
  const crowded = useIsCrowded();
  const lifted = volume > 0 ? formatVolume(volume) : null;
  return (
    <View
      {...readAsProps(`${label}: ${count}${lifted ? `, объём ${lifted}` : ''}`)}
      style={[styles.row, { borderTopColor: colors.panelSoft }]}
    >
      <View style={crowded ? styles.stacked : styles.beside}>
        <Text style={[styles.label, !crowded && { width: 52 * scale }, ink.text]}>{label}</Text>
        <Text style={[styles.workouts, !crowded && { width: 104 * scale }, ink.muted]}>
          {count}
        </Text>
      </View>
      {!crowded && (
        <View style={[styles.track, { backgroundColor: colors.panelSoft }]}>
          {lifted !== null && (
            <View
              style={[
                styles.fill,
                {
                  width: `${Math.round((volume / largest) * 100)}%`,
                  backgroundColor: colors.volumeSteps[2],
                },
              ]}
            />
          )}
        </View>
      )}
      <FittedNumber width={crowded ? undefined : 64} color={colors.text}>
        {lifted ?? '—'}
      </FittedNumber>
    </View>
  );
}

const styles = StyleSheet.create({
  groups: { marginTop: 10 },
  row: { ...inRow, minHeight: 40, borderTopWidth: 1, gap: 10 },
  beside: { ...inRow, gap: 10 },
  stacked: { flex: 1, minWidth: 0, paddingVertical: 6 },
  label: face('bold', 14),
  workouts: face('regular', 13),
  track: { flex: 1, minWidth: 0, height: 6, borderRadius: 3, overflow: 'hidden' },
  fill: { height: 6, borderRadius: 3 },
});
