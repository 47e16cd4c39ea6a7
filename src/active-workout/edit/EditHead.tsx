import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { workoutTitle } from '@/active-workout/summary/workoutTitle';
import { useWorkout } from '@/engine/useWorkout';
import { shortWhenLine, whenLine } from '@/foundation/language/dayAndTime';
import { spaced, wholeRanges } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { LocalWorkout } from '@/records/workoutTypes';

/** Beside the buttons of a narrower bar, the date would take two lines, as a date with its year does there. */
const ROOMY_WIDTH = 412;

interface EditHeadProps {
  workout: LocalWorkout;
  /** True when the head stands in the page, where it has room for long titles. */
  inPage: boolean;
  onTimes?: () => void;
}

/** Which workout is being edited; its time opens the editor of times. */
export function EditHead({ workout, inPage, onTimes }: EditHeadProps) {
  const { ink } = useTheme();
  const catalogById = useWorkout(store => store.catalogById);
  const { width } = useWindowDimensions();
  const times = [workout.started_at, workout.finished_at] as const;
  const year = new Date(times[0] ?? Date.now()).getFullYear();
  const isRoomy = inPage || (width >= ROOMY_WIDTH && year === new Date().getFullYear());
  const when = whenLine(...times);
  return (
    <View>
      <Text
        accessibilityRole="header"
        numberOfLines={inPage ? undefined : 1}
        style={[styles.title, ink.text]}
      >
        {workoutTitle(workout, catalogById)}
      </Text>
      <Pressable
        accessibilityLabel={spaced(when)}
        accessibilityHint="Изменить дату и время"
        disabled={!onTimes}
        hitSlop={{ top: 4, bottom: 12 }}
        onPress={onTimes}
        style={styles.when}
      >
        <Text style={[styles.time, tabular, ink.muted]}>
          {wholeRanges(isRoomy ? when : shortWhenLine(...times))}
        </Text>
        {onTimes && <Chevron size={20} down />}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  title: face('heavy', 17),
  when: { ...inRow, minHeight: 24, gap: 2 },
  time: { flexShrink: 1, ...face('regular', 13) },
});
