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
import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';

interface MissedCardProps {
  workout: WorkoutListItem;
  onOpen: (id: string) => void;
  onActions?: (workout: WorkoutListItem) => void;
}

/** A plan whose day has gone by. */
export const MissedCard = memo(function MissedCard({
  workout,
  onOpen,
  onActions,
}: MissedCardProps) {
  const { colors, radius } = useTheme();
  const lines = useLargeText() ? undefined : 1;
  const title = summaryTitle(workout);
  const from = workout.assigned_by_user_id ? typo('от тренера') : typo('по плану');
  return (
    <Pressable
      accessibilityLabel={`${title}, не сделана`}
      accessibilityHint={
        onActions ? 'Открыть план. Долгое нажатие — действия с тренировкой' : 'Открыть план'
      }
      pressedLook="card"
      onPress={() => onOpen(workout.id)}
      {...trainingCardActions(onActions && (() => onActions(workout)))}
      style={styles.card}
    >
      <DashedOutline color={colors.missedBorder} radius={radius.lg} />
      <View style={styles.line}>
        <Text numberOfLines={lines} style={[styles.title, { color: colors.muted }]}>
          {typo(title)}
        </Text>
        <Text style={[styles.tag, { color: colors.faint }]}>{typo('не сделана')}</Text>
      </View>
      <Text numberOfLines={lines} style={[styles.meta, tabular, { color: colors.faint }]}>
        {`${from} · ${workoutMeta(workout)}`}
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
  title: { flex: 1, ...face('bold', 15) },
  tag: face('heavy', 12),
  meta: face('regular', 13),
});
