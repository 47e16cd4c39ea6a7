import { Chip as KitChip } from '@/foundation/ui/Chip';

export interface ChipProps {
  label: string;
  on: boolean;
  onPress: () => void;
  /** One line under the label. */
  hint?: string;
  disabled?: boolean;
  /** For a column that is hardly wider than the label. */
  snug?: boolean;
}

/** One of several that may be chosen together, such as days or athletes. */
export function Chip({ label, hint, on, ...rest }: ChipProps) {
  return (
    <KitChip
      {...rest}
      role="checkbox"
      look="inverse"
      minHeight={44}
      lines={0}
      label={on ? `✓ ${label}` : label}
      spoken={hint ? `${label}, ${hint}` : label}
      hint={hint}
      on={on}
    />
  );
}
