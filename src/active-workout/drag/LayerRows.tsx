import { memo, useMemo } from 'react';

import {
  type DragScene,
  type DragState,
  isInside,
  layerLines,
  type LayerRow,
  layerRows,
} from '@/active-workout/drag/dragLayout';
import { OpenRow } from '@/active-workout/drag/OpenRow';
import { GapRow, Row, RowBody } from '@/active-workout/drag/ReorderRow';
import { Sliding } from '@/active-workout/drag/Sliding';
import { NBSP } from '@/foundation/language/russian';
import { supersetLetter } from '@/training-data/workout/supersets';
import type { ReorderItem } from '@/workout-ui/lift/reorderTypes';

interface LayerRowsProps {
  state: DragState;
  scene: DragScene;
  ms: number;
  onMeasure: (id: string, size: number) => void;
}

/** The short rows of the workout, with a gap where the dragged one would land. */
export function LayerRows({ state, scene, ms, onMeasure }: LayerRowsProps) {
  const inside = isInside(state, scene);
  const rows = layerRows(state, scene);
  const numbered = rows.map((row, index) => ({ row, number: index + 1 }));
  const gap = numbered.filter(({ row }) => isGap(row));
  // The gap always comes first in the tree, because a browser breaks off the movement of elements
  // that change their order.
  const drawn = [...gap, ...numbered.filter(({ row }) => !isGap(row))];
  return drawn.map(({ row, number }) => {
    const { id, form, item, top, height } = row;
    const place = { id, top, height, ms, onMeasure };
    if (form === 'own' || form === 'open') {
      return (
        <Sliding key={item.key} {...place}>
          <OpenRow
            row={row}
            lines={layerLines(state, scene, row)}
            number={number}
            {...titleOf(row, rows)}
            ms={ms}
            onMeasure={onMeasure}
          />
        </Sliding>
      );
    }
    return (
      <ShortRow
        key={isGap(row) ? 'gap' : item.key}
        {...place}
        item={item}
        number={number}
        gap={isGap(row)}
        dimmed={inside}
      />
    );
  });
}

const isGap = ({ form }: LayerRow) => form === 'gap';

interface ShortRowProps {
  id: string;
  top: number;
  height: number;
  ms: number;
  onMeasure: (id: string, height: number) => void;
  item: ReorderItem;
  number: number;
  gap: boolean;
  dimmed: boolean;
}

/** A component of its own, so that a step of the gap redraws only the rows that it passes. */
const ShortRow = memo(function ShortRow({ item, number, gap, dimmed, ...place }: ShortRowProps) {
  const row = useMemo(
    () =>
      gap ? (
        <GapRow item={item} number={number} />
      ) : (
        <Row dimmed={dimmed} done={item.done}>
          <RowBody item={item} number={number} />
        </Row>
      ),
    [item, number, gap, dimmed],
  );
  return <Sliding {...place}>{row}</Sliding>;
});

/** A single exercise becomes a superset, with the letter that its place gives it. */
function titleOf({ item }: LayerRow, rows: LayerRow[]) {
  if (item.letter !== null) return { title: item.name, note: item.sub, letter: item.letter };
  const above = rows.slice(
    0,
    rows.findIndex(row => row.item === item),
  );
  const letter = supersetLetter(above.filter(row => row.item.members).length);
  return { title: `Суперсет${NBSP}${letter}`, note: 'новый', letter };
}
