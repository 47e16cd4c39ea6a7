import type { ViewProps } from 'react-native';

/** A group and no slider, inside of which a browser would hide the buttons and the field. */
export function adjustableProps(label: string): ViewProps {
  return { role: 'group', 'aria-label': label };
}
