import { LineIcon } from '@/foundation/ui/icons/LineIcon';

interface TimerIconProps {
  color: string;
  size?: number;
  off?: boolean;
}

export function TimerIcon({ color, size, off }: TimerIconProps) {
  return (
    <LineIcon
      path={`M12 5a8 8 0 1 1 0 16 8 8 0 1 1 0-16M12 8.5V13l3 2M9.5 2h5${off ? 'M3 3l18 18' : ''}`}
      color={color}
      size={size}
    />
  );
}
