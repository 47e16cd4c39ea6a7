import { shownStep } from '@/engine/weightSteps';
import {
  distanceStepText,
  stepDistance,
  stepText,
  stepWeight,
  type UnitSystem,
  WEIGHT_STEPS,
} from '@/foundation/language/units';
import type { SetColumn } from '@/workout-ui/set/setTable';

interface CellSteps {
  label: string;
  /** The value after one step up (1) or down (−1). */
  next: (value: number | null, direction: 1 | -1) => number;
}

const MINUTE = 60;

/** `choice` is the place of the common weight step, for exercises without an own one. */
export function cellSteps(
  kind: SetColumn,
  units: UnitSystem,
  ownStepKg: number | null,
  choice: number,
): CellSteps {
  const byWhole = (step: number) => (value: number | null, direction: number) =>
    Math.max(0, Math.round((value ?? 0) + direction * step));
  switch (kind) {
    case 'weight': {
      const common = WEIGHT_STEPS[units][choice] ?? WEIGHT_STEPS[units][1];
      const step = ownStepKg === null ? common : shownStep(ownStepKg, units);
      return {
        label: stepText(step, units),
        next: (value, direction) => stepWeight(value, step, direction, units),
      };
    }
    case 'distance':
      return {
        label: distanceStepText(units),
        next: (value, direction) => stepDistance(value, direction, units),
      };
    case 'reps':
      return { label: '1\u00A0повтор', next: byWhole(1) };
    case 'time':
      return { label: '1\u00A0минуту', next: byWhole(MINUTE) };
    case 'level':
      return { label: '1', next: byWhole(1) };
  }
}
