import { BodyFigure } from '@/body/BodyFigure';
import { workedFills } from '@/body/figureFills';
import { useBodySex } from '@/body/useBodySex';
import { useTheme } from '@/foundation/useTheme';
import type { WorkoutGlance } from '@/training-data/weekGlance';

interface WorkedFigureProps {
  glance: WorkoutGlance | null | undefined;
  height: number;
  gap?: number;
}

/** What a workout has trained. */
export function WorkedFigure({ glance, height, gap = 2 }: WorkedFigureProps) {
  const { colors } = useTheme();
  const sex = useBodySex();
  return (
    <BodyFigure
      fills={workedFills(glance?.primary ?? [], colors.figureWorked)}
      sex={sex}
      height={height}
      gap={gap}
      idle={colors.figureIdle}
      off={colors.figureOff}
    />
  );
}
