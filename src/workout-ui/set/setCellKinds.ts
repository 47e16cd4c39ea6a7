import { distanceUnit, type UnitSystem } from '@/foundation/language/units';
import { SET_LIMITS } from '@/training-data/workout/localWorkout';
import {
  type CellFormat,
  distanceCell,
  durationCell,
  repsCell,
  weightCell,
} from '@/workout-ui/set/cellValues';
import type { SetColumn } from '@/workout-ui/set/setTable';

export interface SetCellKind extends CellFormat {
  word: string;
  /** Of the set's record. */
  field: `actual_${'weight_kg' | 'reps' | 'duration_s' | 'distance_m' | 'level'}`;
  max: number;
  /** Said with the name of the cell, where the number alone doesn't tell it. */
  unit?: (units?: UnitSystem) => string;
}

/** The value of a set that stands in each column. */
export const setCellKinds = {
  weight: { ...weightCell, word: 'Вес', field: 'actual_weight_kg', max: SET_LIMITS.weight_kg },
  reps: { ...repsCell, word: 'Повторы', field: 'actual_reps', max: SET_LIMITS.reps },
  time: { ...durationCell, word: 'Время', field: 'actual_duration_s', max: SET_LIMITS.duration_s },
  distance: {
    ...distanceCell,
    word: 'Дистанция',
    field: 'actual_distance_m',
    max: SET_LIMITS.distance_m,
    unit: distanceUnit,
  },
  level: { step: 'level', word: 'Уровень', field: 'actual_level', max: SET_LIMITS.level },
} as const satisfies Record<SetColumn, SetCellKind>;
