import { LineIcon } from '@/foundation/ui/icons/LineIcon';

interface CloseIconProps {
  color: string;
  size?: number;
  stroke?: number;
}

export function CloseIcon({ color, size = 22, stroke = 2.2 }: CloseIconProps) {
  return <LineIcon path="M6 6l12 12M18 6L6 18" color={color} size={size} stroke={stroke} />;
}

export function CheckIcon({ size = 12, color }: { size?: number; color: string }) {
  return <LineIcon path="M5 12l5 5 9-10" color={color} size={size} stroke={3.5} />;
}
