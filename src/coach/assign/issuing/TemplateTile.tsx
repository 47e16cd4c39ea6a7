import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import type { TemplateRecord } from '@/records/templateTypes';
import { setCountText } from '@/sets/setFills';
import { MoreIcon } from '@/sets/SetIcons';
import { SetSummary } from '@/sets/SetSummary';

interface TemplateTileProps {
  template: TemplateRecord;
  /** Gets the id, so that all tiles share one function and only a changed tile is drawn again. */
  onPress: (id: string) => void;
  /** Without it the tile is a button, not a choice. */
  selected?: boolean;
  issued?: boolean;
}

export const TemplateTile = memo(function TemplateTile({
  template,
  onPress,
  selected,
  issued = false,
}: TemplateTileProps) {
  const { colors, ink, radius } = useTheme();
  const catalogById = useWorkout(store => store.catalogById);
  const exercises = template.exercises ?? [];
  const sets = exercises.reduce((count, exercise) => count + (exercise.sets?.length ?? 0), 0);
  const spoken = [template.name, ...setCountText(exercises.length, sets)];
  const isChoice = selected !== undefined;
  return (
    <Pressable
      accessibilityRole={isChoice ? 'radio' : 'button'}
      accessibilityLabel={[...spoken, ...(issued ? ['Выдан'] : [])].join(', ')}
      aria-checked={isChoice ? selected : undefined}
      disabled={issued}
      pressedLook="card"
      onPress={() => onPress(template.id)}
      style={[
        styles.tile,
        { borderRadius: radius.lg },
        selected
          ? { borderWidth: 2, padding: 13, borderColor: colors.text }
          : { borderColor: colors.border },
      ]}
    >
      <View style={styles.head}>
        <Text style={[styles.name, ink.text]}>{typo(template.name)}</Text>
        {issued ? (
          <Text style={[styles.issued, ink.muscleTarget]}>✓ Выдан</Text>
        ) : isChoice ? (
          <ChoiceMark on={selected} size={24} color={colors.accent} />
        ) : (
          <MoreIcon color={colors.muted} />
        )}
      </View>
      <SetSummary
        exercises={exercises.map(({ exercise_id }) => catalogById.get(exercise_id))}
        sets={sets}
      />
    </Pressable>
  );
});

const styles = StyleSheet.create({
  // The frame grows inwards, so that a choice moves nothing.
  tile: { gap: 10, padding: 14, borderWidth: 1 },
  head: { ...inRow, minHeight: 24, gap: 12 },
  name: { flex: 1, ...face('heavy', 16) },
  issued: face('bold', 14),
});
