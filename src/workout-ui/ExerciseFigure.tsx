import type { StyleProp, ViewStyle } from 'react-native';

import { primarySide } from '@/foundation/figure/anatomy';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { exerciseFills } from '@/foundation/figure/figureFills';
import { useTheme } from '@/foundation/theme/useTheme';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useBodySex } from '@/session/useBodySex';

interface ExerciseFigureProps {
  exercise: Pick<CatalogExercise, 'primary_muscle' | 'secondary_muscles'>;
  height: number;
  style?: StyleProp<ViewStyle>;
}

/** The side of the body that an exercise works most. */
export function ExerciseFigure({ exercise, height, style }: ExerciseFigureProps) {
  const { colors } = useTheme();
  const sex = useBodySex();
  return (
    <BodyFigure
      fills={exerciseFills(exercise, colors)}
      side={primarySide([exercise.primary_muscle])}
      sex={sex}
      height={height}
      style={style}
    />
  );
}
