import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';

interface ChevronProps {
  color?: string;
  size?: number;
  left?: boolean;
  up?: boolean;
  down?: boolean;
}

/** Points to the right, unless told otherwise. */
export function Chevron({ color, size = 16, left, up, down }: ChevronProps) {
  const { colors } = useTheme();
  const path = left
    ? 'M15 6l-6 6 6 6'
    : up
      ? 'M6 15l6-6 6 6'
      : down
        ? 'M6 9l6 6 6-6'
        : 'M9 6l6 6-6 6';
  return <LineIcon path={path} color={color ?? colors.faint} size={size} stroke={2.2} />;
}
