import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon, NO_SHRINK_STYLE } from '@/foundation/ui/icons/LineIcon';
import Svg, { Circle, Path } from '@/platform/svg';

export function InfoGlyph({ size = 20 }: { size?: number }) {
  const { colors } = useTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 20 20" aria-hidden style={NO_SHRINK_STYLE}>
      <Circle cx={10} cy={10} r={9.25} fill="none" stroke={colors.faint} strokeWidth={1.5} />
      <Path
        d="M10 6a.25.25 0 0 1 0 .5a.25.25 0 0 1 0-.5M10 10v4"
        fill="none"
        stroke={colors.muted}
        strokeWidth={2}
        strokeLinecap="round"
      />
    </Svg>
  );
}

export function PlusIcon({ color, size = 16 }: { color: string; size?: number }) {
  return <LineIcon path="M12 5v14M5 12h14" color={color} size={size} stroke={2.6} />;
}

export function Check({ color }: { color: string }) {
  return <LineIcon path="M5 12.5l4.5 4.5L19 7.5" color={color} size={12} stroke={3} />;
}
