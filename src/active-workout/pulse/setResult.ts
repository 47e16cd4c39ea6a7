import { clock } from '@/active-workout/pulse/pulseTimes';
import { formatWeight, type UnitSystem, weightUnit } from '@/foundation/language/units';
import type { SetRecord } from '@/records/workoutRecords';

/** "60 кг × 10 повт.", or how long the set took. */
export function setResult(set: SetRecord, units: UnitSystem): string {
  const { actual_duration_s: seconds, actual_weight_kg: weight, actual_reps: reps } = set;
  if (seconds) return clock(seconds * 1000);
  return [
    weight == null ? '' : `${formatWeight(weight, units)} ${weightUnit(units)}`,
    reps ? `${reps} повт.` : '',
  ]
    .filter(Boolean)
    .join(' × ');
}
