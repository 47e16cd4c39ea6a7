import { StyleSheet } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { NBSP, typo } from '@/foundation/language/russian';
import { inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import type { ExerciseView } from '@/records/workoutTypes';

interface LargeExerciseRowProps {
  view: ExerciseView;
  /** А1, А2 … of a superset's member. */
  label?: string;
  onPress: () => void;
}

export function LargeExerciseRow({ view, label, onPress }: LargeExerciseRowProps) {
  const { colors, radius } = useTheme();
  const { doneCount: done, setCount: sets } = view;
  const name = view.exercise?.name ?? 'Упражнение';
  return (
    <Pressable
      accessibilityLabel={`${label ? `${label} ` : ''}${name}, сделано ${done} из ${sets}`}
      onPress={onPress}
      pressedLook="card"
      style={[styles.row, { borderColor: colors.border, borderRadius: radius.lg }]}
    >
      {sets > 0 && done >= sets && <CheckIcon size={22} color={colors.done} />}
      <LargeText size={24} style={styles.grow}>
        {label ? `${label}${NBSP}·${NBSP}${typo(name)}` : typo(name)}
      </LargeText>
      <LargeText size={22} color={colors.muted}>
        {[done, 'из', sets].join(NBSP)}
      </LargeText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    ...inRow,
    minHeight: 64,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderWidth: 1.5,
    gap: 10,
  },
  grow: { flex: 1, minWidth: 0 },
});
