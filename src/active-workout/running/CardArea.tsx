import { type ReactNode, useEffect, useRef } from 'react';
import { type StyleProp, View, type ViewInstance, type ViewStyle } from 'react-native';
import {
  KeyboardAwareScrollView,
  type KeyboardAwareScrollViewRef,
} from 'react-native-keyboard-controller';

import { useCorrecting } from '@/active-workout/running/useCorrecting';
import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useStore } from '@/foundation/useStore';
import { STEPPER_BAR_HEIGHT } from '@/workout-ui/CellStepper';
import { useCellEditing } from '@/workout-ui/useCellStepper';

interface CardAreaProps {
  running: RunningWorkout;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

const ROOM = 40;

/** Scrolls the cards, and keeps the field that is typed in above the keyboard. */
export function CardArea({ running, style, children }: CardAreaProps) {
  const { scroll, reorder, bar } = running;
  const typing = useCellEditing();
  const correcting = useCorrecting(running);
  const room = useStore(bar, ({ height }) => (correcting ? height + 16 : ROOM));
  const area = useRef<KeyboardAwareScrollViewRef>(null);
  const content = useRef<ViewInstance>(null);
  useEffect(() => {
    if (!content.current) return undefined;
    const scrollTo = (y: number) => area.current?.scrollTo({ y, animated: true });
    return scroll.setArea({ content: content.current, scrollTo });
  }, [scroll]);

  return (
    <KeyboardAwareScrollView
      ref={area}
      bottomOffset={room + (typing ? STEPPER_BAR_HEIGHT : 0)}
      keyboardShouldPersistTaps="handled"
      scrollEnabled={!reorder.drag}
    >
      <View ref={content} collapsable={false} style={style}>
        {children}
      </View>
    </KeyboardAwareScrollView>
  );
}
