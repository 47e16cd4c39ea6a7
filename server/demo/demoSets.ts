import { isCardio } from '@/foundation/language/exerciseWords';
import { newId } from '@/foundation/store/newId';
import type { TemplateExerciseLine, TemplateSetLine } from '@/records/templateTypes';
import type { CatalogExercise, SetRecord } from '@/records/workoutRecords';
import { DEFAULT_INTENSITY } from '@/training-data/trainingMath';

import { builtInById } from '../training/catalogue';
import type { StoredEntry } from '../training/storedWorkout';
import { systemTemplate } from '../training/systemTemplates';

/** How somebody trains on one day. */
export interface Effort {
  /** Against the usual starting maxima: 1.1 lifts a tenth more. */
  strength?: number;
  /** Repetitions left undone in every set; only a day without any can bring a record. */
  reserve?: number;
  /** How much of each exercise's usual sets is done. */
  share?: number;
}

const STARTING: Record<string, number> = {
  back_squat: 110,
  deadlift: 130,
  barbell_bench_press: 85,
  barbell_row: 80,
  overhead_press: 55,
};
const BY_EQUIPMENT: Record<string, number> = {
  barbell: 60,
  smith: 60,
  trap_bar: 110,
  machine: 100,
  cable: 70,
  ez_bar: 50,
  kettlebell: 40,
  dumbbell: 32,
};

export function startingMaximum({ slug, equipment, mechanics }: CatalogExercise): number {
  const known = STARTING[slug ?? ''];
  if (known) return known;
  return (BY_EQUIPMENT[equipment ?? ''] ?? 60) * (mechanics === 'isolation' ? 0.5 : 1);
}

/** The weight for a line of a template, rounded to the steps of the plates. */
function weightOf(exercise: CatalogExercise, line: TemplateExerciseLine, strength: number): number {
  const level = DEFAULT_INTENSITY[line.intensity_level ?? 'medium'];
  const percent = (level.target_percent_min + level.target_percent_max) / 2;
  const step = exercise.equipment === 'dumbbell' ? 1 : 2.5;
  const kg = (startingMaximum(exercise) * strength * percent) / 100;
  return Math.max(step, Math.round(kg / step) * step);
}

function setFrom(
  target: TemplateSetLine,
  index: number,
  line: TemplateExerciseLine,
  { strength = 1, reserve = 0 }: Effort,
): SetRecord {
  const exercise = builtInById.get(line.exercise_id);
  const level = DEFAULT_INTENSITY[line.intensity_level ?? 'medium'];
  const timed = isCardio(exercise?.kind);
  const kg = exercise?.kind === 'weight_reps' ? weightOf(exercise, line, strength) : null;
  const least = timed ? null : (target.target_reps_min ?? level.target_reps_min);
  const most = timed ? null : (target.target_reps_max ?? level.target_reps_max);
  const tires = kg !== null && most !== null;
  return {
    id: newId(),
    position: index + 1,
    set_type: 'working',
    round: line.superset_group == null ? null : index + 1,
    completed_at: null,
    target_weight_kg: kg,
    target_reps_min: least,
    target_reps_max: most,
    target_duration_s: target.target_duration_s ?? null,
    target_distance_m: target.target_distance_m ?? null,
    target_level: null,
    target_rpe: null,
    actual_weight_kg: kg,
    actual_reps: tires ? Math.max(1, most - index - reserve) : most,
    actual_duration_s: target.target_duration_s ?? null,
    actual_distance_m: target.target_distance_m ?? null,
    actual_level: null,
  };
}

/** The entries of one of the app's templates, done with this effort. */
export function entriesOf(slug: string, effort: Effort): StoredEntry[] {
  return (systemTemplate(slug)?.exercises ?? []).map((line, position) => {
    const timed = isCardio(builtInById.get(line.exercise_id)?.kind);
    const level = DEFAULT_INTENSITY[line.intensity_level ?? 'medium'];
    const usual = Array.from({ length: level.target_sets_min }, () => ({}));
    const sets = line.sets?.length ? line.sets : usual;
    const count = Math.ceil(sets.length * (effort.share ?? 1));
    return {
      id: newId(),
      exercise_id: line.exercise_id,
      position,
      intensity_level: timed ? null : (line.intensity_level ?? 'medium'),
      intensity_source: null,
      note: line.note ?? null,
      superset_group: line.superset_group ?? null,
      superset_rest_s: null,
      planned_sets: null,
      sets: sets.slice(0, count).map((set, index) => setFrom(set, index, line, effort)),
    };
  });
}
