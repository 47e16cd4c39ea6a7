import type { TemplateRecord, TemplateSetLine } from '@/records/templateTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import { exerciseFromApi } from '@/sets/templateRecords';
import { itemTargets } from '@/training-data/library/templateResolution';

const asksForWork = (set: TemplateSetLine) =>
  [set.target_reps_min, set.target_reps_max, set.target_duration_s, set.target_distance_m].some(
    target => target != null,
  );

/** Many templates leave sets or repetitions to the exercise's intensity; the athlete's copy must name them. */
export function withDefaultSets(
  template: TemplateRecord,
  catalogById: ReadonlyMap<string, CatalogExercise>,
): TemplateRecord {
  const exercises = template.exercises?.map(line => {
    if (line.sets?.some(asksForWork)) return line;
    const usual = itemTargets(exerciseFromApi(line), catalogById.get(line.exercise_id));
    const reps = {
      target_reps_min: usual.reps?.[0] ?? null,
      target_reps_max: usual.reps?.[1] ?? null,
    };
    const sets = line.sets?.length ? line.sets : Array.from({ length: usual.sets }, () => ({}));
    return { ...line, sets: sets.map(set => ({ ...set, ...reps })) };
  });
  return { ...template, exercises };
}
