import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { Text } from '@/foundation/ui/Text';
import {
  frequentLines,
  growthLines,
  noGrowthText,
  STRENGTH_WINDOW,
} from '@/progress/training/strengthLines';
import { StrengthRow } from '@/progress/training/StrengthRow';
import { useExerciseLinks } from '@/progress/training/useExerciseLinks';
import { useStrengthGrowth } from '@/progress/training/useStrengthGrowth';
import { gridCard } from '@/progress/training/wide/gridCard';
import { CardAction } from '@/workout-ui/progress/CardAction';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

const ROWS = 5;

/** The exercises in which the user has got stronger, else those done most often. */
export const FoldStrengthCard = memo(function FoldStrengthCard() {
  const text = useProgressStyles();
  const catalogById = useWorkout(store => store.catalogById);
  const oneRms = useWorkout(store => store.oneRms);
  const { rows, sessions, loading, failed, candidates } = useStrengthGrowth();
  const { openExercise, openList, hint } = useExerciseLinks();

  const grown = growthLines(rows, ROWS);
  // Before everything is known nobody can say that nothing has grown.
  const frequent = loading || failed ? [] : frequentLines({ sessions, oneRms, catalogById }, ROWS);
  const lines = grown.length > 0 ? grown : frequent;
  const subtitle =
    grown.length > 0
      ? typo('Где больше всего вырос расчётный максимум (1ПМ)')
      : lines.length > 0
        ? typo(`За ${STRENGTH_WINDOW} расчётный максимум не вырос. Чаще всего вы делали:`)
        : noGrowthText(loading, candidates, failed);

  return (
    <View style={[gridCard, text.outlined]}>
      <CardHead title="Рост силы" note={STRENGTH_WINDOW} />
      <Text style={[text.small, styles.subtitle]}>{subtitle}</Text>
      {lines.length > 0 && hint && <View style={styles.hint}>{hint}</View>}
      <View style={styles.rows}>
        {lines.map((line, index) => (
          <StrengthRow
            key={line.id}
            line={line}
            first={index === 0}
            tellRecord
            onOpen={openExercise}
          />
        ))}
      </View>
      <CardAction label="Все упражнения" onPress={openList} />
    </View>
  );
});

const styles = StyleSheet.create({
  subtitle: { marginTop: 2 },
  hint: { marginTop: 6 },
  rows: { flexGrow: 1, marginTop: 6 },
});
