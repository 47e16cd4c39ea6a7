import { useTheme } from '@/foundation/theme/useTheme';
import { Badge } from '@/foundation/ui/Badge';

export function RecordBadge() {
  const { colors } = useTheme();
  return (
    <Badge small fill={colors.record} ink={colors.onRecord} maxFontSizeMultiplier={1.2}>
      Рекорд
    </Badge>
  );
}
