import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { MoreIcon } from '@/foundation/ui/icons/NavIcons';

export function MoreButton(props: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  return <IconButton {...props} icon={MoreIcon} size={20} color={colors.faint} />;
}
