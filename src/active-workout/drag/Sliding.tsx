import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';

import { Appearing } from '@/active-workout/drag/Appearing';

export interface SlidingProps {
  id: string;
  top: number;
  height: number;
  /** Milliseconds that the row takes to a new place. */
  ms: number;
  onMeasure: (id: string, height: number) => void;
  children: ReactNode;
}

/** One of several rows over each other, whose places are worked out from their heights. */
export function Sliding({ id, top, height, ms, onMeasure, children }: SlidingProps) {
  return (
    <Animated.View
      style={[
        styles.frame,
        { height, transform: [{ translateY: top }] },
        {
          transitionProperty: ['transform', 'height'],
          transitionDuration: ms,
          transitionTimingFunction: 'ease-out',
        },
      ]}
    >
      <Appearing key={id} ms={ms} style={styles.content}>
        <View onLayout={({ nativeEvent }) => onMeasure(id, nativeEvent.layout.height)}>
          {children}
        </View>
      </Appearing>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  frame: { position: 'absolute', top: 0, left: 0, right: 0 },
  // Its own height is measured, whatever the frame's height is on its way.
  content: { position: 'absolute', top: 0, left: 0, right: 0 },
});
