import { StyleSheet, View } from 'react-native';

import { workoutsWord } from '@/foundation/language/russian';
import { formatVolume } from '@/foundation/language/units';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useCrowded } from '@/foundation/useCrowded';
import { readAs } from '@/platform/accessibility';
import { GROUPS, groupLabels, type GroupTotals } from '@/training-data/strength';

/** What was lifted by body group; the longest bar belongs to the most trained one. */
export function GroupVolumes({ totals }: { totals: GroupTotals }) {
  const largest = Math.max(1, ...GROUPS.map(group => totals[group].volume));
  return (
    <View style={styles.groups}>
      {GROUPS.map(group => (
        <GroupRow
          key={group}
          label={groupLabels[group]}
          workouts={workoutsWord(totals[group].workouts)}
          volume={totals[group].volume}
          share={Math.round((totals[group].volume / largest) * 100)}
        />
      ))}
    </View>
  );
}

interface GroupRowProps {
  label: string;
  workouts: string;
  volume: number;
  /** Percent of the largest. */
  share: number;
}

function GroupRow({ label, workouts, volume, share }: GroupRowProps) {
  const { colors } = useTheme();
  const scale = useTextScale();
  // Large words need the room of the bar, and a line each.
  const crowded = useCrowded();
  const lifted = volume > 0 ? formatVolume(volume) : null;
  return (
    <View
      {...readAs(`${label}: ${workouts}${lifted ? `, объём ${lifted}` : ''}`)}
      style={[styles.row, { borderTopColor: colors.panelSoft }]}
    >
      <View style={crowded ? styles.stacked : styles.beside}>
        <Text style={[styles.label, !crowded && { width: 52 * scale }, { color: colors.text }]}>
          {label}
        </Text>
        <Text
          style={[styles.workouts, !crowded && { width: 104 * scale }, { color: colors.muted }]}
        >
          {workouts}
        </Text>
      </View>
      {!crowded && (
        <View style={[styles.track, { backgroundColor: colors.panelSoft }]}>
          {lifted !== null && (
            <View
              style={[styles.fill, { width: `${share}%`, backgroundColor: colors.volumeSteps[2] }]}
            />
          )}
        </View>
      )}
      {/* The view has the width, because in browsers a text's own width would shrink together with
          its letters. */}
      <View style={!crowded && styles.volume}>
        <Text
          numberOfLines={1}
          adjustsFontSizeToFit
          style={[styles.volumeText, tabular, { color: colors.text }]}
        >
          {lifted ?? '—'}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  groups: { marginTop: 10 },
  row: {
    minHeight: 40,
    borderTopWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  beside: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  stacked: { flex: 1, minWidth: 0, paddingVertical: 6 },
  label: face('bold', 14),
  workouts: face('regular', 13),
  track: { flex: 1, minWidth: 0, height: 6, borderRadius: 3, overflow: 'hidden' },
  fill: { height: 6, borderRadius: 3 },
  volume: { width: 64 },
  volumeText: { ...face('heavy', 13), textAlign: 'right' },
});
