import type { ComponentProps } from 'react';

import { plainSpaces } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { Button } from '@/foundation/ui/Button';

interface PrimaryPillProps extends Pick<ComponentProps<typeof Button>, 'ref'> {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  outlined?: boolean;
  busy?: boolean;
}

export function PrimaryPill({ ref, label, onPress, disabled, outlined, busy }: PrimaryPillProps) {
  // Large words leave the values no room beside them, so these go to a line of their own, without
  // the dot.
  const separator = useLargeText() ? '\n' : ' · ';
  return (
    <Button
      ref={ref}
      kind={outlined && !disabled ? 'outlined' : 'main'}
      size="large"
      label={label.replace(' · ', separator)}
      spoken={plainSpaces(label)}
      disabled={disabled}
      busy={busy}
      onPress={onPress}
    />
  );
}
