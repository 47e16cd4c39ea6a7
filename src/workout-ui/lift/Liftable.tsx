import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { View, type ViewInstance } from 'react-native';
import {
  GestureDetector,
  type PanGestureConfig,
  usePanGesture,
} from 'react-native-gesture-handler';

import { holdPointer } from '@/workout-ui/lift/heldPointer';
import type { LiftGesture } from '@/workout-ui/lift/reorderTypes';

const HOLD_MS = 400;

interface LiftableProps {
  gesture?: LiftGesture | null;
  children: ReactNode;
}

/** An area that a held press lifts; the list around it keeps scrolling. */
export function Liftable({ gesture, children }: LiftableProps) {
  return gesture ? <LiftArea gesture={gesture}>{children}</LiftArea> : children;
}

function LiftArea({ gesture, children }: { gesture: LiftGesture; children: ReactNode }) {
  const area = useRef<ViewInstance>(null);
  const held = useRef(false);
  const config = useMemo<PanGestureConfig>(
    () => ({
      activateAfterLongPress: HOLD_MS,
      disableReanimated: true,
      onActivate(event) {
        held.current = true;
        gesture.begin(event.absoluteY);
      },
      onUpdate(event) {
        gesture.move(event.absoluteY);
      },
      onDeactivate(event) {
        held.current = false;
        gesture.end(!event.canceled);
      },
    }),
    [gesture],
  );
  const pan = usePanGesture(config);

  useEffect(() => holdPointer(area.current, () => held.current, gesture.move), [pan, gesture]);
  // Ends the gesture, because an area that is removed hears no more of the finger.
  useEffect(
    () => () => {
      if (held.current) gesture.end(false);
      held.current = false;
    },
    [gesture],
  );

  return (
    <GestureDetector gesture={pan} userSelect="none">
      <View ref={area} collapsable={false}>
        {children}
      </View>
    </GestureDetector>
  );
}
