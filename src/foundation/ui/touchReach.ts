import type { PressableProps } from 'react-native';

/** How far the touch area reaches beyond what is seen. */
export function touchReach(hitSlop: PressableProps['hitSlop']): Partial<PressableProps> {
  return { hitSlop };
}
