import { primarySide } from '@/body/anatomy';
import { BodyFigure } from '@/body/BodyFigure';
import { exerciseFills } from '@/body/figureFills';
import { useBodySex } from '@/body/useBodySex';
import { useTheme } from '@/foundation/useTheme';
import type { CatalogExercise } from '@/training-data/workoutRecords';

interface ExerciseFigureProps {
  exercise: Pick<CatalogExercise, 'primary_muscle' | 'secondary_muscles'>;
  height: number;
}

/** The side of the body that an exercise works most. */
export function ExerciseFigure({ exercise, height }: ExerciseFigureProps) {
  const { colors } = useTheme();
  const sex = useBodySex();
  return (
    <BodyFigure
      fills={exerciseFills(exercise, colors)}
      side={primarySide([exercise.primary_muscle])}
      sex={sex}
      height={height}
      idle={colors.figureIdle}
      off={colors.figureOff}
    />
  );
}
