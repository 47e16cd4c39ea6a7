import type { PressableProps } from 'react-native';

type Reach = Pick<PressableProps, 'hitSlop'>;

/** How far the touch area reaches beyond what is seen. */
export function touchReach(hitSlop: Reach['hitSlop']): Reach {
  return { hitSlop };
}
