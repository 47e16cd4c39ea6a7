import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { useTextScale, useTouchSize } from '@/foundation/useA11y';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useKeyboardShown } from '@/foundation/useKeyboardShown';
import { hintAnchors, type HintAnchors } from '@/workout-ui/setColumns';
import type { CardSize, SetColumn } from '@/workout-ui/setTable';
import { useCellEditing } from '@/workout-ui/useCellStepper';

type SetsHint = (anchors: HintAnchors) => ReactNode;

interface HintSlotProps {
  hint?: SetsHint;
  cols: readonly SetColumn[];
  size: CardSize;
}

/** The hint over the sets of a card. */
export function HintSlot({ hint, cols, size }: HintSlotProps) {
  return <CalmHint hint={hint} anchors={hintAnchors(cols, size)} />;
}

/**
 * What is typed may change or end the hint, but it waits until the cell is left and the keyboard
 * gone: the rows must not move under the finger. A touch of the hint itself counts at once.
 */
export function CalmHint({ hint, anchors }: { hint?: SetsHint; anchors: HintAnchors }) {
  const editing = useCellEditing();
  const keyboard = useKeyboardShown();
  const typing = editing || keyboard;
  const { height } = useFoldLayout();
  const tallest = useTallestHint();
  const [shown, setShown] = useState(() => hint);
  const [touched, setTouched] = useState(false);
  if (touched && !typing) setTouched(false);
  if (shown !== hint && (touched || !typing)) setShown(() => hint);
  // The sets stay where they are when another hint follows.
  const room = height >= ROOMY_WINDOW && {
    minHeight: tallest,
    justifyContent: 'flex-end' as const,
  };
  return shown ? (
    <View onTouchStart={() => setTouched(true)} style={room}>
      {shown(anchors)}
    </View>
  ) : null;
}

/** A lower one would no longer show the name of the exercise together with its first set. */
const ROOMY_WINDOW = 700;

/** Its text, its buttons and what is around them. */
function useTallestHint() {
  const scale = useTextScale();
  const lines = scale < 1.1 ? 2 : 3;
  return lines * 20 * scale + Math.max(36, useTouchSize() - 8) + 52;
}
