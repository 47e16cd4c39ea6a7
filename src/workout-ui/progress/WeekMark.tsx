/*
 * Shows a week either as a ring, which carries its own number, or as a barbell with the number
 * above it.
 */
import { StyleSheet, View } from 'react-native';

import type { AppSettings } from '@/foundation/settings/appSettings';
import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { WeekRing, type WeekProps } from '@/workout-ui/progress/GoalRing';
import { barNumber } from '@/workout-ui/progress/markShapes';
import { WeekBarbell } from '@/workout-ui/progress/WeekBarbell';

/** A week in the look that the user has chosen. */
export function WeekMark({ look, week, goal }: WeekProps & { look: AppSettings['streakLook'] }) {
  const { colors } = useTheme();
  // The ring is the fallback for every look but "bars".
  if (look !== 'bars') return <WeekRing week={week} goal={goal} />;
  // An empty number still takes up its 13 points of height, so barbells side by side stand level.
  // Font scaling is off because that height is fixed.
  return (
    <View style={styles.mark}>
      <Text
        allowFontScaling={false}
        style={[
          styles.number,
          tabular,
          { color: week.broke === undefined ? colors.text : colors.worse },
        ]}
      >
        {barNumber(week, goal)}
      </Text>
      <WeekBarbell week={week} goal={goal} />
    </View>
  );
}

const styles = StyleSheet.create({
  mark: centred,
  number: { height: 13, ...face('heavy', 11, 13) },
});
