import type { ReactNode } from 'react';

import { hintAnchors, type HintAnchors } from '@/workout-ui/setColumns';
import type { CardSize, SetColumn } from '@/workout-ui/setTable';

interface HintSlotProps {
  hint?: (anchors: HintAnchors) => ReactNode;
  cols: readonly SetColumn[];
  size: CardSize;
}

/** The hint over the sets of a card. */
export function HintSlot({ hint, cols, size }: HintSlotProps) {
  return hint?.(hintAnchors(cols, size));
}
