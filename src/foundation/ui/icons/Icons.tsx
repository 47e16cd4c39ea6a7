import { LineIcon } from '@/foundation/ui/icons/LineIcon';

export { Chevron } from '@/foundation/ui/icons/Chevron';

export function CloseIcon({ color }: { color: string }) {
  return <LineIcon path="M6 6l12 12M18 6L6 18" color={color} size={22} stroke={2.2} />;
}

export function CheckIcon({ size = 12, color }: { size?: number; color: string }) {
  return <LineIcon path="M5 12l5 5 9-10" color={color} size={size} stroke={3.5} />;
}
