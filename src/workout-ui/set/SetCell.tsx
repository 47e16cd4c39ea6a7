import type { SetView } from '@/engine/workoutTypes';
import type { SetRecord } from '@/training-data/workoutRecords';
import { type CellAppearance, NumberCell } from '@/workout-ui/NumberCell';
import { cellLabel, type SetRowBadge } from '@/workout-ui/set/setRowTexts';
import { type SetCellKind, setCells } from '@/workout-ui/setCells';
import type { SetColumn } from '@/workout-ui/setTable';

interface SetCellProps {
  column: SetColumn;
  row: SetView;
  badge: SetRowBadge | null;
  editable: boolean;
  appearance: CellAppearance;
  /** Under the weight. */
  note: string | null;
  weightStepKg: number | null;
  focusNow: boolean;
  onFocusChange: (focused: boolean) => void;
  onUpdate: (patch: Partial<SetRecord>) => void;
}

/** The number cell of one value of a set. */
export function SetCell({
  column,
  row,
  badge,
  note,
  weightStepKg,
  onUpdate,
  ...cell
}: SetCellProps) {
  const { word, field, max, ...preset }: SetCellKind = setCells[column];
  return (
    <NumberCell
      {...preset}
      {...cell}
      {...(column === 'weight' && { weightStepKg, sub: note })}
      value={row.set[field]}
      max={max}
      accessibilityLabel={cellLabel(word, row, badge)}
      onCommit={value => onUpdate({ [field]: value })}
    />
  );
}
