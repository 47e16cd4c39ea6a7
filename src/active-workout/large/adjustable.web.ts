import type { ViewProps } from 'react-native';

/** A browser would hide the buttons and the field inside a slider. */
export function adjustable(label: string): ViewProps {
  return { role: 'group', 'aria-label': label };
}
