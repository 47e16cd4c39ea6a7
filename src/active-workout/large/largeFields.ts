import { round } from '@/foundation/language/round';
import {
  formatDistance,
  formatPlain,
  type UnitSystem,
  weightText,
  weightUnit,
} from '@/foundation/language/units';
import { formatClock, parseNumber } from '@/training-data/trainingMath';
import { cellSteps } from '@/workout-ui/set/cellSteps';
import { type SetCellKind, setCellKinds } from '@/workout-ui/set/setCellKinds';
import { repsSpoken } from '@/workout-ui/set/setRowTexts';
import type { SetColumn } from '@/workout-ui/set/setTable';

type Value = number | null;

/** One value of a set, as the steppers show, read and change it. */
interface LargeField extends SetCellKind {
  keyboard: 'decimal-pad' | 'number-pad';
  format: (value: number) => string;
  parse: (text: string) => Value;
  spoken: (value: number) => string;
}

export const largeFields: Readonly<Record<SetColumn, LargeField>> = {
  weight: { ...setCellKinds.weight, unit: weightUnit, spoken: value => weightText(value) },
  reps: { ...setCellKinds.reps, spoken: repsSpoken },
  time: { ...setCellKinds.time, spoken: formatClock },
  distance: { ...setCellKinds.distance, spoken: value => formatDistance(value) },
  level: {
    ...setCellKinds.level,
    keyboard: 'decimal-pad',
    format: formatPlain,
    parse: parseNumber,
    spoken: value => `уровень ${formatPlain(value)}`,
  },
};

export function clampedFieldValue(value: Value, { max }: LargeField): Value {
  return value === null ? null : Math.min(max, Math.max(0, round(value, 2)));
}

/** The value after one press of "+" or "−"; an empty one has nothing to take away from. */
export function steppedFieldValue(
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
  return clampedFieldValue(next, largeFields[column]);
}
