import { type ReactNode, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

interface AppearingProps {
  /** 0 shows it at once. */
  ms: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

const FADE_IN = css.keyframes({ from: { opacity: 0 }, to: { opacity: 1 } });

/** Fades in once; another `key` fades in again. */
export function Appearing({ ms, style, children }: AppearingProps) {
  const [animationDuration, setDuration] = useState(ms);
  return (
    <Animated.View
      style={[
        style,
        animationDuration > 0 && {
          animationName: FADE_IN,
          animationDuration,
          animationTimingFunction: 'ease-out',
        },
      ]}
      // Browsers would play it again whenever the screen comes back.
      onCSSAnimationEnd={() => setDuration(0)}
    >
      {children}
    </Animated.View>
  );
}
