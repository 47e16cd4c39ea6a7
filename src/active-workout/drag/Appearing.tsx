import { type ReactNode, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';

interface AppearingProps {
  /** 0 shows it at once. */
  ms: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Fades in once; another `key` fades in again. */
export function Appearing({ ms, style, children }: AppearingProps) {
  const [animationDuration] = useState(ms);
  return (
    <Animated.View
      style={[
        style,
        animationDuration > 0 && {
          animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
          animationDuration,
          animationTimingFunction: 'ease-out',
        },
      ]}
    >
      {children}
    </Animated.View>
  );
}
