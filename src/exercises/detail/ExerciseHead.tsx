import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/body/BodyFigure';
import { exerciseFills } from '@/body/figureFills';
import { useBodySex } from '@/body/useBodySex';
import { figureLabel } from '@/exercises/detail/detailTexts';
import { exerciseLine } from '@/exercises/oneRmHistory';
import { fonts } from '@/foundation/palettes';
import { typo } from '@/foundation/russian';
import { Text } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';
import type { CatalogExercise } from '@/training-data/workoutRecords';

export function ExerciseHead({ exercise }: { exercise: CatalogExercise }) {
  const { colors, radius } = useTheme();
  const sex = useBodySex();
  return (
    <View style={styles.head}>
      <View
        style={[
          styles.tile,
          {
            backgroundColor: colors.figureTile,
            borderColor: colors.border,
            borderRadius: radius.lg,
          },
        ]}
      >
        <BodyFigure
          fills={exerciseFills(exercise, colors)}
          idle={colors.figureIdle}
          off={colors.figureOff}
          sex={sex}
          height={54}
          gap={3}
          accessibilityLabel={figureLabel(exercise)}
        />
      </View>
      <View style={styles.words}>
        <Text
          accessibilityRole="header"
          scaleRole="heading"
          style={[styles.name, { color: colors.text }]}
        >
          {typo(exercise.name)}
        </Text>
        <Text style={[styles.line, { color: colors.muted }]}>{exerciseLine(exercise)}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  tile: {
    width: 68,
    height: 68,
    borderWidth: StyleSheet.hairlineWidth,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 3 },
  name: { fontFamily: fonts.heavy, fontSize: 20, lineHeight: 26 },
  line: { fontFamily: fonts.regular, fontSize: 13, lineHeight: 18 },
});
