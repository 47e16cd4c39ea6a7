import { LineIcon } from '@/foundation/ui/icons/LineIcon';

interface IconProps {
  color: string;
}

export const MagnifierIcon = ({ color }: IconProps) => (
  <LineIcon
    color={color}
    size={18}
    path="M10.5 4a6.5 6.5 0 1 0 0 13a6.5 6.5 0 0 0 0-13M15.5 15.5L20.5 20.5"
  />
);
export const HookIcon = ({ color }: IconProps) => (
  <LineIcon color={color} size={12} path="M5 4v8a3 3 0 0 0 3 3h11M14 10l5 5-5 5" />
);
