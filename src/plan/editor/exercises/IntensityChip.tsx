import { StyleSheet, View } from 'react-native';

import { levelWords } from '@/active-workout/load/muscleLoads';
import { face, inRow } from '@/foundation/theme/face';
import { intensityBars } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { IntensityLevel } from '@/records/workoutRecords';
import { zoneText } from '@/training-data/planEntries';
import { IntensityLevelPill } from '@/workout-ui/IntensityLevelPill';

interface IntensityChipProps {
  level: IntensityLevel | null;
  /** Beside the chip, the share of the one-rep max. */
  showsZone: boolean;
  /** Without it the level can only be read. */
  onPress?: () => void;
}

export function IntensityChip({ level, showsZone, onPress }: IntensityChipProps) {
  const { ink } = useTheme();
  return (
    <View style={styles.row}>
      <IntensityLevelPill
        level={level}
        spoken={spokenLevel(level, onPress !== undefined)}
        hint={onPress && 'Открывает выбор интенсивности'}
        arrow={onPress !== undefined}
        onPress={onPress}
      />
      {level && showsZone && (
        <Text style={[styles.zone, tabular, ink.muted]}>{zoneText(level)}</Text>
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
  row: { ...inRow, flexWrap: 'wrap', columnGap: 10, rowGap: 4 },
  zone: face('regular', 13),
});
