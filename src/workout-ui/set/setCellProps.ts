import type { SetRecord } from '@/records/workoutRecords';
import type { SetView } from '@/records/workoutTypes';
import { type SetCellKind, setCellKinds } from '@/workout-ui/set/setCellKinds';
import { cellLabel, type SetRowBadge } from '@/workout-ui/set/setRowTexts';
import type { SetColumn } from '@/workout-ui/set/setTable';

interface CellOfSet {
  column: SetColumn;
  row: SetView;
  badge: SetRowBadge | null;
  /** A small text under the weight. */
  note: string | null;
  weightStepKg: number | null;
  onUpdate: (patch: Partial<SetRecord>) => void;
}

/** What the number cell of one value of a set shows and changes. */
export function setCellProps({ column, row, badge, note, weightStepKg, onUpdate }: CellOfSet) {
  const { word, field, max, unit, ...preset }: SetCellKind = setCellKinds[column];
  return {
    ...preset,
    ...(column === 'weight' && { weightStepKg, sub: note }),
    value: row.set[field],
    max,
    place: `${row.set.id} ${column}`,
    accessibilityLabel: [cellLabel(word, row, badge), unit?.()].filter(Boolean).join(', '),
    onCommit: (value: number | null) => onUpdate({ [field]: value }),
  };
}
