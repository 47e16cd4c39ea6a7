import { StyleSheet, View } from 'react-native';

import { levelWords } from '@/active-workout/load/muscleLoads';
import { face } from '@/foundation/theme/face';
import { intensityBars } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { IntensityLevel } from '@/records/workoutRecords';
import { zoneText } from '@/training-data/planEntries';
import { intensityLabels } from '@/training-data/trainingMath';
import { IntensityGlyph } from '@/workout-ui/WorkoutAtoms';

interface IntensityChipProps {
  level: IntensityLevel | null;
  /** Beside the chip, the share of the one-rep max. */
  showsZone: boolean;
  /** Without it the level can only be read. */
  onPress?: () => void;
}

export function IntensityChip({ level, showsZone, onPress }: IntensityChipProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityLabel={spokenLevel(level, onPress !== undefined)}
        accessibilityHint={onPress && 'Открывает выбор интенсивности'}
        disabled={!onPress}
        hitSlop={{ top: 4, bottom: 4 }}
        onPress={onPress}
        style={[styles.chip, { backgroundColor: colors.panelSoft }]}
      >
        <IntensityGlyph level={level} />
        <Text style={[styles.label, { color: level ? colors.text : colors.muted }]}>
          {level ? intensityLabels[level] : 'Интенсивность'}
        </Text>
        {onPress && <Chevron down size={14} color={colors.muted} />}
      </Pressable>
      {level && showsZone && (
        <Text style={[styles.zone, tabular, { color: colors.muted }]}>{zoneText(level)}</Text>
      )}
    </View>
  );
}

function spokenLevel(level: IntensityLevel | null, canChoose: boolean): string {
  if (!level) return `Интенсивность не задана${canChoose ? ', выбрать' : ''}`;
  const words = `Интенсивность ${levelWords[level]}, ${intensityBars(level)} из 3 полосок`;
  return canChoose ? `${words}, изменить` : words;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10, rowGap: 4 },
  chip: {
    minHeight: 36,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  label: face('bold', 14),
  zone: face('regular', 13),
});
