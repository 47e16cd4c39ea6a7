import type { ReactNode } from 'react';
import { View } from 'react-native';
import { GestureDetector, type PanGesture } from 'react-native-gesture-handler';

interface LiftableProps {
  gesture?: PanGesture | null;
  children: ReactNode;
}

/** An area that a held press lifts; the list around it keeps scrolling. */
export function Liftable({ gesture, children }: LiftableProps) {
  if (!gesture) return children;
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y" userSelect="none">
      <View collapsable={false}>{children}</View>
    </GestureDetector>
  );
}
