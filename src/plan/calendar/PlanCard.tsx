import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/icons/Glyphs';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { trainingCardActions } from '@/foundation/ui/trainingCardActions';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { workoutMeta } from '@/plan/calendar/calendarTexts';
import { Pill } from '@/plan/calendar/Pill';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';

interface PlanCardProps {
  workout: WorkoutListItem;
  program: string | null;
  onOpen: (id: string) => void;
  onActions?: (workout: WorkoutListItem) => void;
}

/** A workout that is still to be done. */
export const PlanCard = memo(function PlanCard({
  workout,
  program,
  onOpen,
  onActions,
}: PlanCardProps) {
  const { colors, radius } = useTheme();
  const lines = useLargeText() ? undefined : 1;
  const title = summaryTitle(workout);
  const special = workout.assigned_by_user_id ? typo('от тренера') : program;
  const tag = special ?? typo('по плану');
  return (
    <Pressable
      accessibilityLabel={`${title}, ${tag}`}
      accessibilityHint={onActions ? 'Открыть. Долгое нажатие — действия с тренировкой' : 'Открыть'}
      pressedLook="card"
      onPress={() => onOpen(workout.id)}
      {...trainingCardActions(onActions && (() => onActions(workout)))}
      style={[styles.card, { backgroundColor: colors.panel, borderRadius: radius.lg }]}
    >
      <DashedOutline color={colors.controlBorder} radius={radius.lg} />
      <View style={styles.line}>
        <Text numberOfLines={lines} style={[styles.title, { color: colors.text }]}>
          {typo(title)}
        </Text>
        {special ? (
          <Pill>{special}</Pill>
        ) : (
          <Text style={[styles.tag, { color: colors.muted }]}>{tag}</Text>
        )}
      </View>
      <Text numberOfLines={lines} style={[styles.meta, tabular, { color: colors.muted }]}>
        {workoutMeta(workout)}
      </Text>
    </Pressable>
  );
});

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
  tag: face('heavy', 11),
  meta: face('regular', 13),
});
