import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { HintRoom } from '@/workout-ui/card/HintRoom';
import { hintAnchors, type HintAnchors } from '@/workout-ui/setColumns';
import type { CardSize, SetColumn } from '@/workout-ui/setTable';
import { useCellEditing } from '@/workout-ui/useCellStepper';

interface HintSlotProps {
  hint?: (anchors: HintAnchors) => ReactNode;
  cols: readonly SetColumn[];
  size: CardSize;
  onRoom?: (by: number) => void;
}

/**
 * The hint over the sets. What is typed may change or end it, but it waits until the cell is left:
 * the rows must not move under the finger. A touch of the hint itself counts at once.
 */
export function HintSlot({ hint, cols, size, onRoom }: HintSlotProps) {
  const editing = useCellEditing();
  const [shown, setShown] = useState(() => hint);
  const [touched, setTouched] = useState(false);
  if (touched && !editing) setTouched(false);
  if (shown !== hint && (touched || !editing)) setShown(() => hint);
  return shown ? (
    <View onTouchStart={() => setTouched(true)}>
      <SteadyRoom onRoom={onRoom}>{shown(hintAnchors(cols, size))}</SteadyRoom>
    </View>
  ) : null;
}

/** Keeps the height of the first hint: a taller one after it reaches up, over the head of the card. */
function SteadyRoom({ onRoom, children }: Pick<HintSlotProps, 'onRoom'> & { children: ReactNode }) {
  const [height, setHeight] = useState<number>();
  return (
    <HintRoom onRoom={onRoom} style={[styles.room, { height }]}>
      <View
        style={styles.hint}
        onLayout={({ nativeEvent }) => setHeight(now => now ?? nativeEvent.layout.height)}
      >
        {children}
      </View>
    </HintRoom>
  );
}

const styles = StyleSheet.create({
  // A taller hint then covers all of the line above it and nothing of the next one.
  room: { minHeight: 72, justifyContent: 'flex-end' },
  hint: { flexShrink: 0 },
});
