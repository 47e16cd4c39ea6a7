import { isCardio, usesWeight } from '@/foundation/language/exerciseWords';
import type { CatalogExercise, EquipmentItem } from '@/records/workoutRecords';
import {
  canUseExercise,
  equipmentNeed,
  requiredEquipment,
} from '@/training-data/library/equipmentFit';
import type { TemplateEntry } from '@/training-data/library/templateResolution';

const MUSCLE_PATTERN: ReadonlyMap<string, string> = new Map(
  Object.entries({
    push: ['chest', 'front_delts', 'side_delts', 'triceps'],
    pull: ['upper_back', 'lats', 'rear_delts', 'biceps', 'traps', 'forearms'],
    legs: ['quads', 'hamstrings', 'glutes', 'adductors', 'abductors', 'calves', 'lower_back'],
    core: ['abs', 'obliques'],
    full: ['full_body'],
    cardio: ['cardio'],
  }).flatMap(([pattern, muscles]) => muscles.map(muscle => [muscle, pattern] as const)),
);

/**
 * The same kind of movement for another muscle that the template trains, and none of the muscles to
 * avoid; null when there is none.
 */
export function replacementFor(
  exercise: CatalogExercise,
  catalog: readonly CatalogExercise[],
  avoid: ReadonlySet<string>,
  equipment: readonly EquipmentItem[] | null | undefined,
  { entries, goal }: { entries: readonly TemplateEntry[]; goal?: string | null },
): CatalogExercise | null {
  const patternOf = (one: CatalogExercise) => MUSCLE_PATTERN.get(one.primary_muscle);
  const pattern = patternOf(exercise);
  if (!pattern || pattern === 'cardio' || pattern === 'full') return null;

  const slugs = new Set(entries.map(entry => entry.item.slug));
  const trained = new Set(entries.map(entry => entry.exercise?.primary_muscle));
  // For a press that is one of the shoulders, not any pull that ends there.
  const assisting = exercise.mechanics === 'compound' ? exercise.secondary_muscles : null;
  // Without a list of the user's equipment, only what the template itself needs surely stands
  // ready.
  const allowed = equipment ?? requiredEquipment(entries);

  const fits = (one: CatalogExercise) =>
    one.slug &&
    !one.is_custom &&
    one.id !== exercise.id &&
    !slugs.has(one.slug) &&
    ![one.primary_muscle, ...(one.secondary_muscles ?? [])].some(muscle => avoid.has(muscle)) &&
    patternOf(one) === pattern &&
    (one.mechanics ?? null) === (exercise.mechanics ?? null) &&
    trained.has(one.primary_muscle) &&
    (!assisting || assisting.includes(one.primary_muscle)) &&
    isCardio(one.kind) === isCardio(exercise.kind) &&
    canUseExercise(one, allowed);

  const score = (one: CatalogExercise) =>
    ((one.equipment ?? null) === (exercise.equipment ?? null) ? 2 : 0) +
    (usesWeight(one.kind) === usesWeight(exercise.kind) ? 1 : 0) +
    (goal === 'home' && !equipmentNeed(one) ? 2 : 0) -
    (one.primary_muscle === 'lower_back' && exercise.primary_muscle !== 'lower_back' ? 3 : 0);

  const [best] = catalog.filter(fits).sort((a, b) => score(b) - score(a));
  return best ?? null;
}
