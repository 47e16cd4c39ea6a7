import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useFoldLayout } from '@/foundation/useFoldLayout';
import { hintAnchors, type HintAnchors } from '@/workout-ui/setColumns';
import type { CardSize, SetColumn } from '@/workout-ui/setTable';
import { useCellEditing } from '@/workout-ui/useCellStepper';

interface HintSlotProps {
  hint?: (anchors: HintAnchors) => ReactNode;
  cols: readonly SetColumn[];
  size: CardSize;
}

/**
 * The hint over the sets. What is typed may change or end it, but it waits until the cell is left:
 * the rows must not move under the finger. A touch of the hint itself counts at once.
 */
export function HintSlot({ hint, cols, size }: HintSlotProps) {
  const editing = useCellEditing();
  const { height } = useFoldLayout();
  const [shown, setShown] = useState(() => hint);
  const [touched, setTouched] = useState(false);
  if (touched && !editing) setTouched(false);
  if (shown !== hint && (touched || !editing)) setShown(() => hint);
  return shown ? (
    <View onTouchStart={() => setTouched(true)} style={height >= ROOMY_WINDOW && styles.room}>
      {shown(hintAnchors(cols, size))}
    </View>
  ) : null;
}

/** A lower one would no longer show the name of the exercise together with its first set. */
const ROOMY_WINDOW = 700;

const styles = StyleSheet.create({
  // The tallest hint takes as much: the sets stay where they are when another one follows.
  room: { minHeight: 128, justifyContent: 'flex-end' },
});
