import type { SetRecord } from '@/records/workoutRecords';
import type { SetView } from '@/records/workoutTypes';
import { type CellAppearance, NumberCell } from '@/workout-ui/set/NumberCell';
import { type SetCellKind, setCells } from '@/workout-ui/set/setCells';
import { cellLabel, type SetRowBadge } from '@/workout-ui/set/setRowTexts';
import type { SetColumn } from '@/workout-ui/set/setTable';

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
      place={`${row.set.id} ${column}`}
      accessibilityLabel={cellLabel(word, row, badge)}
      onCommit={value => onUpdate({ [field]: value })}
    />
  );
}
