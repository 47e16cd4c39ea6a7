import { memo } from 'react';

import { typo } from '@/foundation/language/russian';
import {
  frequentExercises,
  frequentExercisesSubtitle,
  grownExercises,
  noGrowthText,
} from '@/progress/training/strengthLines';
import { StrengthPanel } from '@/progress/training/StrengthPanel';
import { useStrengthGrowth } from '@/progress/training/useStrengthGrowth';
import { useIsOwnDiary } from '@/session/useDiaries';

const ROWS = 4;
const FOLD_ROWS = 5;

/** The exercises in which the user has got stronger. */
export const StrengthCard = memo(function StrengthCard() {
  const known = useStrengthGrowth();
  const lines = grownExercises(known.rows, ROWS);
  return (
    <StrengthPanel
      subtitle={typo('Упражнения, где больше всего вырос расчётный максимум (1ПМ)')}
      message={lines.length > 0 ? undefined : noGrowthText(known)}
      lines={lines}
    />
  );
});

/** The same in a wide window; while no exercise has grown, those done most often. */
export const FoldStrengthCard = memo(function FoldStrengthCard() {
  const isOwn = useIsOwnDiary();
  const known = useStrengthGrowth();
  const grown = grownExercises(known.rows, FOLD_ROWS);
  // Before everything is known nobody can say that nothing has grown.
  const frequent = known.loading || known.failed ? [] : frequentExercises(known, FOLD_ROWS);
  const subtitle =
    grown.length > 0
      ? typo('Где больше всего вырос расчётный максимум (1ПМ)')
      : frequent.length > 0
        ? frequentExercisesSubtitle(known, isOwn)
        : noGrowthText(known);
  return (
    <StrengthPanel subtitle={subtitle} lines={grown.length > 0 ? grown : frequent} tellRecord />
  );
});
