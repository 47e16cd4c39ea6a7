import { SET_LIMITS } from '@/engine/localWorkout';
import type { SetView } from '@/engine/workoutTypes';
import type { SetRecord } from '@/training-data/workoutRecords';
import {
  type CellPreset,
  distanceCell,
  durationCell,
  repsCell,
  weightCell,
} from '@/workout-ui/cellValues';
import { type CellAppearance, NumberCell } from '@/workout-ui/NumberCell';
import { cellLabel, type SetRowBadge } from '@/workout-ui/set/setRowTexts';
import type { SetColumn } from '@/workout-ui/setTable';

interface ColumnCell {
  word: string;
  field: `actual_${'weight_kg' | 'reps' | 'duration_s' | 'distance_m' | 'level'}`;
  max: number;
  preset: CellPreset;
}

const CELLS: Readonly<Record<SetColumn, ColumnCell>> = {
  weight: {
    word: 'Вес',
    field: 'actual_weight_kg',
    max: SET_LIMITS.weight_kg,
    preset: weightCell,
  },
  reps: { word: 'Повторы', field: 'actual_reps', max: SET_LIMITS.reps, preset: repsCell },
  time: {
    word: 'Время',
    field: 'actual_duration_s',
    max: SET_LIMITS.duration_s,
    preset: durationCell,
  },
  distance: {
    word: 'Дистанция',
    field: 'actual_distance_m',
    max: SET_LIMITS.distance_m,
    preset: distanceCell,
  },
  level: {
    word: 'Уровень',
    field: 'actual_level',
    max: SET_LIMITS.level,
    preset: { step: 'level' },
  },
};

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
  const { word, field, max, preset } = CELLS[column];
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
