import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { Text } from '@/foundation/ui/Text';
import { growthLines, noGrowthText, STRENGTH_WINDOW } from '@/progress/training/strengthLines';
import { StrengthRow } from '@/progress/training/StrengthRow';
import { useExerciseLinks } from '@/progress/training/useExerciseLinks';
import { useStrengthGrowth } from '@/progress/training/useStrengthGrowth';
import { CardAction } from '@/workout-ui/progress/CardAction';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

const ROWS = 4;

/** The exercises in which the user has got stronger. */
export const StrengthCard = memo(function StrengthCard() {
  const text = useProgressStyles();
  const { rows, loading, failed, candidates } = useStrengthGrowth();
  const lines = growthLines(rows, ROWS);
  const isEmpty = lines.length === 0;
  const { openExercise, openList, hint } = useExerciseLinks();
  return (
    <View style={[text.card, text.outlined, styles.card]}>
      <CardHead title="Рост силы" note={STRENGTH_WINDOW} />
      <Text style={[text.small, styles.subtitle]}>
        {typo('Упражнения, где больше всего вырос расчётный максимум (1ПМ)')}
      </Text>
      {isEmpty && (
        <Text style={[text.body, styles.message]}>
          {noGrowthText(loading && rows.length === 0, candidates, failed)}
        </Text>
      )}
      {!isEmpty && hint && <View style={styles.hint}>{hint}</View>}
      <View style={styles.rows}>
        {lines.map((line, index) => (
          <StrengthRow key={line.id} line={line} first={index === 0} onOpen={openExercise} />
        ))}
      </View>
      <CardAction label="Все упражнения" onPress={openList} />
    </View>
  );
});

const styles = StyleSheet.create({
  card: { paddingBottom: 0 },
  subtitle: { marginTop: 2 },
  message: { marginTop: 10 },
  hint: { marginTop: 6 },
  rows: { marginTop: 6 },
});
