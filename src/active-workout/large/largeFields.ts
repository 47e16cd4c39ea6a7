import { SET_LIMITS } from '@/engine/localWorkout';
import {
  distanceUnit,
  formatDistance,
  type UnitSystem,
  weightText,
  weightUnit,
} from '@/foundation/units';
import { formatClock, parseNumber } from '@/training-data/trainingMath';
import type { SetRecord } from '@/training-data/workoutRecords';
import { cellSteps } from '@/workout-ui/cell/cellSteps';
import { distanceCell, durationCell, repsCell, weightCell } from '@/workout-ui/cellValues';
import type { SetColumn } from '@/workout-ui/setTable';

type Value = number | null;

/** One value of a set, as the steppers show, read and change it. */
export interface LargeField {
  name: string;
  unit?: (units: UnitSystem) => string;
  record: keyof SetRecord;
  max: number;
  keyboard: 'decimal-pad' | 'number-pad';
  format: (value: number) => string;
  parse: (text: string) => Value;
  spoken: (value: number) => string;
}

export const largeFields: Readonly<Record<SetColumn, LargeField>> = {
  weight: {
    ...weightCell,
    name: 'Вес',
    unit: weightUnit,
    record: 'actual_weight_kg',
    max: SET_LIMITS.weight_kg,
    spoken: value => weightText(value),
  },
  reps: {
    ...repsCell,
    name: 'Повторы',
    record: 'actual_reps',
    max: SET_LIMITS.reps,
    spoken: value => `${value} повторов`,
  },
  time: {
    ...durationCell,
    name: 'Время',
    record: 'actual_duration_s',
    max: SET_LIMITS.duration_s,
    spoken: formatClock,
  },
  distance: {
    ...distanceCell,
    name: 'Дистанция',
    unit: distanceUnit,
    record: 'actual_distance_m',
    max: SET_LIMITS.distance_m,
    spoken: value => formatDistance(value),
  },
  level: {
    name: 'Уровень',
    record: 'actual_level',
    max: SET_LIMITS.level,
    keyboard: 'number-pad',
    format: value => String(Math.round(value)),
    parse: parseNumber,
    spoken: value => `уровень ${Math.round(value)}`,
  },
};

export function limited(value: Value, { max }: LargeField): Value {
  return value === null ? null : Math.min(max, Math.max(0, Math.round(value * 100) / 100));
}

/** The value after one press of "+" or "−"; an empty one has nothing to take away from. */
export function stepped(
  column: SetColumn,
  value: Value,
  direction: 1 | -1,
  units: UnitSystem,
  ownStepKg: Value,
): Value {
  if (value === null && direction < 0) return null;
  const next =
    column === 'level'
      ? (value ?? 0) + direction
      : cellSteps(column, units, ownStepKg, 1).next(value, direction);
  return limited(next, largeFields[column]);
}
