import { useTheme } from '@/foundation/theme/useTheme';
import { Badge } from '@/foundation/ui/Badge';
import { CheckIcon } from '@/foundation/ui/icons/Icons';

export function ProgramStatusBadge({ children, ticked }: { children: string; ticked?: boolean }) {
  const { colors } = useTheme();
  return (
    <Badge fill={colors.panelSoft} icon={ticked && <CheckIcon size={12} color={colors.done} />}>
      {children}
    </Badge>
  );
}
