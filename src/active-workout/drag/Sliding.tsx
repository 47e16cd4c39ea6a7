import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';

import { Appearing } from '@/active-workout/drag/Appearing';

interface SlidingProps {
  id: string;
  top: number;
  height: number;
  /** Milliseconds that the row takes to a new place. */
  ms: number;
  onMeasure: (id: string, height: number) => void;
  children: ReactNode;
}

/** One of several rows over each other, whose places are worked out from their heights. */
export function Sliding({ top, height, ...content }: SlidingProps) {
  return (
    <Animated.View
      style={[
        styles.frame,
        { height, transform: [{ translateY: top }] },
        {
          transitionProperty: ['transform', 'height'],
          transitionDuration: content.ms,
          transitionTimingFunction: 'ease-out',
        },
      ]}
    >
      <Content {...content} />
    </Animated.View>
  );
}

/** Isn't redrawn on the way to another place; `ms` counts only where something new appears. */
const Content = memo(
  function Content({ id, ms, onMeasure, children }: Omit<SlidingProps, 'top' | 'height'>) {
    return (
      <Appearing key={id} ms={ms} style={styles.content}>
        <View onLayout={({ nativeEvent }) => onMeasure(id, nativeEvent.layout.height)}>
          {children}
        </View>
      </Appearing>
    );
  },
  (before, now) =>
    before.id === now.id && before.onMeasure === now.onMeasure && before.children === now.children,
);

const styles = StyleSheet.create({
  frame: { position: 'absolute', top: 0, left: 0, right: 0 },
  // Its own height is measured, whatever the frame's height is on its way.
  content: { position: 'absolute', top: 0, left: 0, right: 0 },
});
