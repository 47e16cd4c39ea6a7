import type { ComponentProps, ReactElement, ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';

/** What browsers don't tell or draw otherwise. */
type Other =
  | 'style'
  | 'children'
  | 'onPressIn'
  | 'onPressOut'
  | 'onPressMove'
  | 'onHoverIn'
  | 'onHoverOut';

export interface PressAreaProps extends Omit<ComponentProps<typeof Pressable>, Other> {
  style?: StyleProp<ViewStyle>;
  /** Added to its style while a finger is on it. */
  whilePressed?: { opacity: number } | { backgroundColor: string };
  children?: ReactNode;
}

/** The place that takes the press. */
export function usePressArea({ style, whilePressed, ...rest }: PressAreaProps): ReactElement {
  const look = ({ pressed }: { pressed: boolean }) => (pressed ? [style, whilePressed] : style);
  return <Pressable {...rest} style={whilePressed ? look : style} />;
}
