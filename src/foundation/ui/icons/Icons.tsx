import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';

interface IconProps {
  color?: string;
  size?: number;
}

export function Chevron({ size = 16, color }: IconProps) {
  const { colors } = useTheme();
  return <LineIcon path="M9 6l6 6-6 6" color={color ?? colors.faint} size={size} stroke={2.2} />;
}

export function CloseIcon({ color }: { color: string }) {
  return <LineIcon path="M6 6l12 12M18 6L6 18" color={color} size={22} stroke={2.2} />;
}

export function CheckIcon({ size = 12, color }: { size?: number; color: string }) {
  return <LineIcon path="M5 12l5 5 9-10" color={color} size={size} stroke={3.5} />;
}
