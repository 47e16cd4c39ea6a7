import { memo, useDeferredValue } from 'react';

import { useUnits } from '@/foundation/settings/useAppSettings';
import type { SetView } from '@/records/workoutTypes';
import { canLog } from '@/training-data/workout/localWorkout';
import type { SetCalls } from '@/workout-ui/card/setCalls';
import { sameProps } from '@/workout-ui/sameProps';
import { previousText } from '@/workout-ui/set/setColumns';
import { SetRow } from '@/workout-ui/set/SetRow';
import type { SetRowBadge } from '@/workout-ui/set/setRowTexts';
import type { CardSize, SetColumn } from '@/workout-ui/set/setTable';

interface SetRowInCardProps {
  row: SetView;
  /** Of the exercise. */
  kind: string | undefined;
  cols: readonly SetColumn[];
  size: CardSize;
  editable: boolean;
  finished?: boolean;
  badge?: SetRowBadge | null;
  weightStepKg: number | null;
  weightNote?: string | null;
  focusedColumn: SetColumn | null;
  /** Open for corrections, if it is done. */
  editing: boolean;
  focusWeight: boolean;
  calls: SetCalls;
  onLayoutY?: (setId: string, y: number) => void;
}

/**
 * A set row of a card. A tick is drawn at once; what it changes in other rows follows a moment
 * later, except where a cell is typed in: an older value must not come back under the fingers.
 */
export const SetRowInCard = memo(
  function SetRowInCard(props: SetRowInCardProps) {
    const { row, focusedColumn } = props;
    const before = useDeferredValue(row);
    const focusedBefore = useDeferredValue(focusedColumn);
    const canWait = row.done === before.done && !focusedColumn && !focusedBefore;
    return <DrawnSet {...props} row={canWait ? before : row} />;
  },
  sameProps('row', 'badge'),
);

/** Drawn again only when its own set changes. */
const DrawnSet = memo(
  function DrawnSet({
    row,
    kind,
    finished = false,
    focusedColumn,
    editing,
    calls,
    onLayoutY,
    ...shown
  }: SetRowInCardProps) {
    useUnits();
    const { set, done } = row;
    const { onMenu, onEdit, onNeedWeight } = calls;
    const lacksWeight = !done && kind === 'weight_reps' && set.actual_weight_kg == null;
    return (
      <SetRow
        {...shown}
        row={row}
        finished={finished}
        prevText={previousText(row, shown.cols)}
        canTick={done || canLog(set, kind)}
        editingRow={focusedColumn}
        editingDone={editing && done}
        onUpdate={patch => calls.onUpdate(set.id, patch)}
        onToggle={() => calls.onToggle(set.id)}
        onRemove={() => calls.onRemove(set.id)}
        onFocusCell={column => calls.onFocusCell(set.id, column)}
        onMenu={onMenu && (() => onMenu(set.id))}
        onEdit={onEdit && (() => onEdit(set.id))}
        onEditEnd={calls.onEditEnd}
        onNeedWeight={onNeedWeight && lacksWeight ? () => onNeedWeight(set.id) : undefined}
        onLayoutY={onLayoutY && (y => onLayoutY(set.id, y))}
      />
    );
  },
  sameProps('row', 'badge'),
);
