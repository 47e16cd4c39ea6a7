import { memo, useDeferredValue, useMemo } from 'react';

import { isDeepEqual } from '@/foundation/store/isDeepEqual';
import type { SetRecord } from '@/records/workoutRecords';
import type { SetView } from '@/records/workoutTypes';
import { canLog } from '@/training-data/workout/localWorkout';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { propsComparator } from '@/workout-ui/propsComparator';
import { SetRow } from '@/workout-ui/set/SetRow';
import type { SetRowBadge } from '@/workout-ui/set/setRowTexts';
import type { SetColumn, TableSize } from '@/workout-ui/set/setTable';

interface SetRowInCardProps {
  entryId: string;
  row: SetView;
  /** Of the exercise. */
  kind: string | undefined;
  cols: readonly SetColumn[];
  size: TableSize;
  editable: boolean;
  finished?: boolean;
  badge?: SetRowBadge | null;
  weightStepKg: number | null;
  weightNote?: string | null;
  focusedColumn: SetColumn | null;
  /** Open for corrections, if it is done. */
  editing: boolean;
  focusWeight: boolean;
  actions: CardActions;
  onFocusCell: (setId: string, column: SetColumn | null) => void;
  /** Where the row lies in what is around it, if that isn't the card. */
  onLayoutY?: (setId: string, y: number) => void;
}

/** A set row of a card. */
export const SetRowInCard = memo(
  function SetRowInCard(props: SetRowInCardProps) {
    const before = useDeferredValue(props);
    const { row, focusedColumn, editing, focusWeight } = props;
    // A tick changes the other rows of its card too; they follow a moment after the ticked one. A
    // changed set can't wait: its tick would still go by the old values.
    const canWait =
      isDeepEqual(row.set, before.row.set) &&
      !focusedColumn &&
      !before.focusedColumn &&
      editing === before.editing &&
      focusWeight === before.focusWeight;
    return <DrawnSet {...(canWait ? before : props)} />;
  },
  propsComparator('row', 'badge'),
);

const DrawnSet = memo(function DrawnSet({
  entryId,
  row,
  kind,
  finished = false,
  focusedColumn,
  editing,
  actions,
  onFocusCell,
  onLayoutY,
  ...shown
}: SetRowInCardProps) {
  const { set, done } = row;
  const { onNeedWeight, ...calls } = useRowCalls(entryId, set.id, actions, onFocusCell, onLayoutY);
  const lacksWeight = !done && kind === 'weight_reps' && set.actual_weight_kg == null;
  return (
    <SetRow
      {...shown}
      {...calls}
      row={row}
      finished={finished}
      canTick={done || canLog(set, kind)}
      editingRow={focusedColumn}
      editingDone={editing && done}
      onNeedWeight={lacksWeight ? onNeedWeight : undefined}
    />
  );
});

/** The actions of one set, made once: only what a tick changes in the row is then drawn again. */
function useRowCalls(
  entryId: string,
  setId: string,
  actions: CardActions,
  onFocusCell: SetRowInCardProps['onFocusCell'],
  onLayoutY: SetRowInCardProps['onLayoutY'],
) {
  return useMemo(() => {
    const { openSetMenu, editSet, askWeight, setLaidOut } = actions;
    return {
      onToggle: () => actions.tick(entryId, setId),
      onUpdate: (patch: Partial<SetRecord>) => actions.updateSet(entryId, setId, patch),
      onRemove: () => actions.removeSet(entryId, setId),
      onMenu: openSetMenu && (() => openSetMenu(entryId, setId)),
      onEdit: editSet && (() => editSet(entryId, setId)),
      onEditEnd: actions.endEdit,
      onNeedWeight: askWeight && (() => askWeight(entryId, setId)),
      onFocusCell: (column: SetColumn | null) => onFocusCell(setId, column),
      onLayoutY: onLayoutY
        ? (y: number) => onLayoutY(setId, y)
        : setLaidOut && ((y: number) => setLaidOut(entryId, setId, y)),
    };
  }, [entryId, setId, actions, onFocusCell, onLayoutY]);
}
