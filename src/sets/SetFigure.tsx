import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { useTheme } from '@/foundation/theme/useTheme';
import { useBodySex } from '@/session/useBodySex';
import { setFills } from '@/sets/setFills';

interface SetFigureProps {
  primary: readonly string[];
  secondary: readonly string[];
  recovering?: readonly string[];
  height: number;
}

export function SetFigure({ primary, secondary, recovering, height }: SetFigureProps) {
  const { colors } = useTheme();
  const sex = useBodySex();
  return (
    <BodyFigure
      fills={setFills(primary, secondary, colors, recovering)}
      sex={sex}
      height={height}
      gap={3}
    />
  );
}
