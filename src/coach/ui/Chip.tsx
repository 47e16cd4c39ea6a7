import type { ComponentProps } from 'react';

import { Chip as KitChip } from '@/foundation/ui/Chip';

export type ChipProps = Pick<
  ComponentProps<typeof KitChip>,
  'role' | 'label' | 'hint' | 'on' | 'disabled' | 'snug' | 'onPress'
>;

/** One of several that may be chosen together, such as days or athletes. */
export function Chip(props: ChipProps) {
  const { label, hint, snug } = props;
  return (
    <KitChip
      role="checkbox"
      {...props}
      look="inverse"
      minHeight={44}
      lines={0}
      ticked
      steady={!snug}
      spoken={hint ? `${label}, ${hint}` : label}
    />
  );
}
