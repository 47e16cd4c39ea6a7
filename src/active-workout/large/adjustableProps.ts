import type { ViewProps } from 'react-native';

/** Lets a phone's screen reader change the value by swiping up and down. */
export function adjustableProps(
  label: string,
  text: string,
  onStep: (direction: 1 | -1) => void,
): ViewProps {
  return {
    accessible: true,
    accessibilityRole: 'adjustable',
    accessibilityLabel: label,
    accessibilityValue: { text },
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }) =>
      onStep(nativeEvent.actionName === 'increment' ? 1 : -1),
  };
}
