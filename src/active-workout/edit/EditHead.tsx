import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { workoutTitle } from '@/active-workout/summary/workoutTitle';
import { useWorkout } from '@/engine/useWorkout';
import { shortWhenLine, whenLine } from '@/foundation/language/dayAndTime';
import { isThisYear } from '@/foundation/language/days';
import { plainSpaces, nowrapRanges } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { LocalWorkout } from '@/records/workoutTypes';

/** In a narrower bar there is less room beside the buttons. */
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
  const isWide = useWindowDimensions().width >= ROOMY_WIDTH;
  const { started_at: start, finished_at: end } = workout;
  const when = whenLine(start, end, false, true);
  /** Takes one line: a date with its year leaves no room for the weekday, and in a narrow bar for the end. */
  function lineInBar() {
    const moment = start ?? end;
    if (moment && !isThisYear(new Date(moment))) return shortWhenLine(moment, isWide ? end : null);
    return isWide ? when : shortWhenLine(start, end);
  }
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
        accessibilityLabel={plainSpaces(when)}
        accessibilityHint="Изменить дату и время"
        disabled={!onTimes}
        hitSlop={{ top: 20 }}
        onPress={onTimes}
        style={styles.when}
      >
        <Text style={[styles.time, tabular, ink.muted]}>
          {nowrapRanges(inPage ? when : lineInBar())}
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
