import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { trainingCardActions } from '@/foundation/ui/trainingCardActions';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';

export interface DashedCardProps {
  workout: WorkoutListItem;
  onOpen: (id: string) => void;
  onActions?: (workout: WorkoutListItem) => void;
}

interface Look {
  /** What a screen reader says after the title. */
  spoken: string;
  hint: string;
  /** Its day has gone by. */
  pale?: boolean;
  tag: string;
  /** Shown instead of the tag. */
  pill?: ReactNode;
  meta: string;
}

/** A workout that has not been done. */
export function DashedCard({ workout, onOpen, onActions, ...look }: DashedCardProps & Look) {
  const { spoken, hint, pale = false, tag, pill, meta } = look;
  const { colors, radius } = useTheme();
  const lines = useLargeText() ? undefined : 1;
  const title = summaryTitle(workout);
  const quiet = { color: pale ? colors.faint : colors.muted };
  return (
    <Pressable
      accessibilityLabel={`${title}, ${spoken}`}
      accessibilityHint={onActions ? `${hint}. Долгое нажатие — действия с тренировкой` : hint}
      details={meta}
      pressedLook="card"
      onPress={() => onOpen(workout.id)}
      {...trainingCardActions(onActions && (() => onActions(workout)))}
      style={[styles.card, !pale && { backgroundColor: colors.panel, borderRadius: radius.lg }]}
    >
      <DashedOutline color={pale ? colors.missedBorder : colors.controlBorder} radius={radius.lg} />
      <View style={styles.line}>
        <Text
          numberOfLines={lines}
          style={[styles.title, { color: pale ? colors.muted : colors.text }]}
        >
          {typo(title)}
        </Text>
        {pill ?? <Text style={[styles.tag, quiet]}>{tag}</Text>}
      </View>
      <Text numberOfLines={lines} style={[styles.meta, tabular, quiet]}>
        {meta}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    minHeight: 64,
    paddingVertical: 12,
    paddingHorizontal: 16,
    justifyContent: 'center',
    gap: 2,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1, ...face('heavy', 16) },
  tag: face('heavy', 12),
  meta: face('regular', 13),
});
