import { useTheme } from '@/foundation/theme/useTheme';
import { Badge } from '@/foundation/ui/Badge';

/** A small outlined tag. */
export function Pill({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <Badge small numberOfLines={1} ink={colors.muted}>
      {children}
    </Badge>
  );
}
