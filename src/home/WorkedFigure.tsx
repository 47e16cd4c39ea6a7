import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { workedFills } from '@/foundation/figure/figureFills';
import { useTheme } from '@/foundation/theme/useTheme';
import { useBodySex } from '@/session/useBodySex';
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
    />
  );
}
