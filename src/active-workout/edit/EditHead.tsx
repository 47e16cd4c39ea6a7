import { Pressable, StyleSheet, View } from 'react-native';

import { workoutTitle } from '@/active-workout/summary/workoutTitle';
import { useWorkout } from '@/engine/useWorkout';
import { whenLine } from '@/foundation/language/dayAndTime';
import { spaced, wholeRanges } from '@/foundation/language/russian';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { LocalWorkout } from '@/records/workoutTypes';
import { Chevron } from '@/workout-ui/card/CardParts';

interface EditHeadProps {
  workout: LocalWorkout;
  /** It stands in the page and has room for long titles. */
  inPage: boolean;
  onTimes?: () => void;
}

/** Which workout is being edited; its time opens the editor of times. */
export function EditHead({ workout, inPage, onTimes }: EditHeadProps) {
  const { colors } = useTheme();
  const catalogById = useWorkout(store => store.catalogById);
  const when = whenLine(workout.started_at, workout.finished_at);
  return (
    <View>
      <Text
        accessibilityRole="header"
        numberOfLines={inPage ? undefined : 1}
        style={[styles.title, { color: colors.text }]}
      >
        {workoutTitle(workout, catalogById)}
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={spaced(when)}
        accessibilityHint="Изменить дату и время"
        disabled={!onTimes}
        hitSlop={{ top: 4, bottom: 12 }}
        onPress={onTimes}
        style={({ pressed }) => [styles.when, pressed && styles.pressed]}
      >
        <Text style={[styles.time, tabular, { color: colors.muted }]}>{wholeRanges(when)}</Text>
        {onTimes && <Chevron color={colors.faint} open={false} />}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  title: { fontFamily: fonts.heavy, fontSize: 17, lineHeight: 23 },
  when: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: 2 },
  time: { flexShrink: 1, fontFamily: fonts.regular, fontSize: 13, lineHeight: 18 },
  pressed: { opacity: 0.6 },
});
