import { StyleSheet } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import type { IntensityLevel } from '@/records/workoutRecords';
import { intensityLabels } from '@/training-data/trainingMath';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';

interface LevelPillProps {
  level: IntensityLevel | null;
  spoken: string;
  hint?: string;
  /** Says that nobody has chosen the level; a dashed outline then takes the place of the fill. */
  note?: string | null;
  /** It has an arrow, for it opens a choice. */
  arrow?: boolean;
  /** Without it the pill only shows the level. */
  onPress?: () => void;
}

/** How hard an exercise is to be. */
export function IntensityLevelPill({
  level,
  spoken,
  hint,
  note,
  arrow = false,
  onPress,
}: LevelPillProps) {
  const { colors, ink } = useTheme();
  return (
    <Pressable
      accessibilityLabel={spoken}
      accessibilityHint={hint}
      disabled={!onPress}
      onPress={onPress}
      hitSlop={{ top: 4, bottom: 4 }}
      style={[styles.pill, !note && { backgroundColor: colors.panelSoft }]}
    >
      {note && <DashedOutline color={colors.controlBorder} radius={18} width={1} />}
      <IntensityGlyph level={level} />
      <Text style={[styles.level, level ? ink.text : ink.muted]}>
        {level ? intensityLabels[level] : 'Интенсивность'}
      </Text>
      {note && <Text style={[styles.note, ink.muted]}>{note}</Text>}
      {arrow && <Chevron down size={14} color={colors.muted} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    ...inRow,
    minHeight: 36,
    paddingHorizontal: 10,
    paddingVertical: 6,
    flexWrap: 'wrap',
    alignContent: 'center',
    alignSelf: 'flex-start',
    columnGap: 6,
    borderRadius: 18,
  },
  level: face('bold', 14),
  note: face('regular', 12),
});
