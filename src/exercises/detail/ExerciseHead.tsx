import { StyleSheet, View } from 'react-native';

import { figureLabel } from '@/exercises/detail/detailTexts';
import { exerciseLine } from '@/exercises/detail/oneRmHistory';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { exerciseFills } from '@/foundation/figure/figureFills';
import { dotsAtLineEnd, typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useBodySex } from '@/session/useBodySex';

export function ExerciseHead({ exercise }: { exercise: CatalogExercise }) {
  const { colors, ink, radius } = useTheme();
  const sex = useBodySex();
  const { isWide } = useFoldLayout();
  // Beside the figure the pane has no room for long words in large letters.
  const stacked = useLargeText() && isWide;
  return (
    <View style={[styles.head, stacked && styles.stacked]}>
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
          sex={sex}
          height={54}
          gap={3}
          accessibilityLabel={figureLabel(exercise)}
        />
      </View>
      <View style={[styles.words, stacked && styles.whole]}>
        <Text accessibilityRole="header" scaleRole="heading" style={[styles.name, ink.text]}>
          {typo(exercise.name)}
        </Text>
        <Text style={[styles.line, ink.muted]}>{dotsAtLineEnd(exerciseLine(exercise))}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { ...inRow, gap: 14 },
  stacked: { flexDirection: 'column', alignItems: 'flex-start' },
  tile: { ...centred, width: 68, height: 68, borderWidth: StyleSheet.hairlineWidth },
  words: { flex: 1, gap: 3 },
  whole: { flex: 0, flexBasis: 'auto' },
  name: face('heavy', 20),
  line: face('regular', 13),
});
