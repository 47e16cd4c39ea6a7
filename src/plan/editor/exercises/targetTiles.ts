import { isCardio, usesWeight } from '@/foundation/language/exerciseWords';
import { typo } from '@/foundation/language/russian';
import {
  distanceHeader,
  formatDistanceNumber,
  formatWeight,
  weightUnit,
} from '@/foundation/language/units';
import { keptTargets, type ManualTargetFlags } from '@/plan/editor/editedPlan';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import {
  distanceRange,
  durationRange,
  formatRange,
  repsRange,
  weightRange,
  zoneKg,
} from '@/training-data/planEntries';
import { formatClock } from '@/training-data/trainingMath';

export interface TargetTile {
  label: string;
  value: string;
}

interface TileFacts {
  own: ManualTargetFlags | undefined;
  /** A saved plan tells its weights, a new one the range that its intensity allows. */
  saved: boolean;
  oneRm: number | null;
  /** The weight comes from the one-rep max of whoever trains by the template. */
  noWeight: boolean;
}

/** What is planned for an exercise, in the fewest numbers. */
export function targetTiles(
  entry: LocalWorkoutExercise,
  exercise: CatalogExercise | undefined,
  facts: TileFacts,
): TargetTile[] {
  const kind = exercise?.kind ?? (durationRange(entry) ? 'time' : 'weight_reps');
  const sets = { label: 'Подходы', value: String(entry.sets.length) };
  if (isCardio(kind)) {
    const time = { label: 'Время', value: formatRange(durationRange(entry), formatClock) };
    if (kind === 'time') return [sets, time];
    const distance = formatRange(distanceRange(entry), meters => formatDistanceNumber(meters));
    return [sets, time, { label: distanceHeader(), value: distance }];
  }
  const reps = { label: 'Повторы', value: formatRange(repsRange(entry)) };
  return usesWeight(kind) ? [sets, reps, weightTile(entry, exercise, facts)] : [sets, reps];
}

function weightTile(
  entry: LocalWorkoutExercise,
  exercise: CatalogExercise | undefined,
  { own, saved, oneRm, noWeight }: TileFacts,
): TargetTile {
  if (noWeight) return { label: 'Вес', value: typo('от 1ПМ') };
  const level = entry.intensity_level;
  const zone = level && zoneKg(level, exercise, oneRm);
  const weights = weightRange(entry);
  const isOwn = (saved && weights) || keptTargets(entry, own, exercise, oneRm).weight;
  const shown = zone && !isOwn ? zone : weights;
  return { label: `Вес, ${weightUnit()}`, value: formatRange(shown, kg => formatWeight(kg)) };
}
