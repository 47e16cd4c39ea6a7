import { Chevron } from '@/foundation/ui/icons/Chevron';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import Svg, { Circle } from '@/platform/svg';

interface IconProps {
  color: string;
  size?: number;
}

export const ChevronLeft = ({ color }: { color: string }) => (
  <Chevron left color={color} size={22} />
);
export const ChevronRight = ({ color, size = 16 }: IconProps) => (
  <Chevron color={color} size={size} />
);
export const ChevronDown = ({ color, size = 18 }: IconProps) => (
  <Chevron down color={color} size={size} />
);
export const FilterIcon = ({ color }: { color: string }) => (
  <LineIcon color={color} size={14} path="M4 7h16M7 12h10M10 17h4" />
);
export const MoreIcon = ({ color }: { color: string }) => (
  <Svg width={22} height={22} viewBox="0 0 24 24">
    {[5, 12, 19].map(x => (
      <Circle key={x} cx={x} cy={12} r={1.8} fill={color} />
    ))}
  </Svg>
);
