/*
 * Switches between groups of workout samples with one piece of local state. The page is `filled`,
 * so `SamplePage` adds no scroll view and the chosen sample has to scroll by itself.
 */
import { useState } from 'react';

import { Segmented } from '@/foundation/ui/Segmented';
import { SampleDrag } from '@/samples/drag/SampleDrag';
import { SampleLarge } from '@/samples/drag/SampleLarge';
import { SampleParts } from '@/samples/drag/SampleParts';
import { SamplePage } from '@/samples/SamplePage';

/**
 * `cards` and `list` both render `SampleDrag` at the same place in the tree, so switching between
 * them changes `asList` but keeps the component's state. Moving to `parts` or `large` unmounts it.
 */
const PARTS = [
  { id: 'cards', label: 'Карточки' },
  { id: 'list', label: 'Список' },
  { id: 'parts', label: 'Панели' },
  { id: 'large', label: 'Крупно' },
] as const;

/** The parts of the active workout, for trying them by hand. */
export function DragPage() {
  const [part, setPart] = useState<(typeof PARTS)[number]['id']>('cards');
  return (
    <SamplePage filled switches={<Segmented options={PARTS} value={part} onChange={setPart} />}>
      {part === 'parts' && <SampleParts />}
      {part === 'large' && <SampleLarge />}
      {(part === 'cards' || part === 'list') && <SampleDrag asList={part === 'list'} />}
    </SamplePage>
  );
}
