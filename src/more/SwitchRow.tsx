import type { ComponentProps } from 'react';

import { Row } from '@/foundation/ui/Row';
import { Toggle } from '@/foundation/ui/Toggle';

type SwitchRowProps = Pick<ComponentProps<typeof Row>, 'title' | 'hint' | 'divider' | 'wrapTitle'> &
  Omit<ComponentProps<typeof Toggle>, 'label'>;

/** A setting that is on or off. */
export function SwitchRow({ value, onChange, activeColor, ...row }: SwitchRowProps) {
  const toggle = { label: row.title, value, onChange, activeColor };
  return <Row {...row} right={<Toggle {...toggle} />} />;
}
