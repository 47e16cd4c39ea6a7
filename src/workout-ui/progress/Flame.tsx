import { useTheme } from '@/foundation/theme/useTheme';
import { useSvgId } from '@/foundation/ui/useSvgId';
import Svg, { Defs, LinearGradient, Path, Stop } from '@/platform/svg';

interface FlameProps {
  width?: number;
  height?: number;
  from?: string;
  to?: string;
}

export function Flame({ width = 14, height = 16, from, to }: FlameProps) {
  const { colors } = useTheme();
  const id = useSvgId('flame');
  return (
    <Svg width={width} height={height} viewBox="0 0 16 18">
      <Defs>
        <LinearGradient id={id} x1="0%" y1="100%" x2="40%" y2="0%">
          <Stop offset={0} stopColor={from ?? colors.streakFrom} />
          <Stop offset={1} stopColor={to ?? colors.streakTo} />
        </LinearGradient>
      </Defs>
      <Path
        d="M8 0c1 4 6 6 6 11a6 6 0 0 1-12 0c0-3 2-4 3-6 1 2 2 2 3 2 0-3-1-5 0-7z"
        fill={`url(#${id})`}
      />
    </Svg>
  );
}
