import type {
  CatalogExercise,
  EquipmentItem,
  ExperienceLevel,
  UserFit,
} from '@/records/workoutRecords';
import type { TemplateEntry } from '@/training-data/library/templateResolution';

type Equipment = readonly EquipmentItem[] | null | undefined;

const LEVEL_RANK: Readonly<Record<ExperienceLevel, number>> = { new: 0, mid: 1, pro: 2 };

/** The catalogue calls these exercises body weight, but they need a bar or a dip station. */
const BAR_SLUGS = new Set([
  'pull_up',
  'chin_up',
  'weighted_pull_up',
  'hanging_leg_raise',
  'captains_chair_leg_raise',
  'chest_dip',
  'weighted_dip',
  'inverted_row',
]);

const EQUIPMENT_NEEDS: ReadonlyMap<string | null, EquipmentItem> = new Map([
  ['barbell', 'barbell'],
  ['ez_bar', 'barbell'],
  ['trap_bar', 'barbell'],
  ['dumbbell', 'dumbbell'],
  ['kettlebell', 'kettlebell'],
  ['machine', 'machine'],
  ['smith', 'machine'],
  ['cable', 'cable'],
  ['band', 'band'],
]);

export const equipmentNeed = (exercise: CatalogExercise): EquipmentItem | null =>
  exercise.slug && BAR_SLUGS.has(exercise.slug)
    ? 'pullup'
    : (EQUIPMENT_NEEDS.get(exercise.equipment) ?? null);

export const requiredEquipment = (entries: readonly TemplateEntry[]): EquipmentItem[] => [
  ...new Set(entries.flatMap(({ exercise }) => (exercise && equipmentNeed(exercise)) ?? [])),
];

export function fitsUser(
  entries: readonly TemplateEntry[],
  level: ExperienceLevel,
  fit: UserFit,
): boolean {
  if (fit.experience && LEVEL_RANK[level] > LEVEL_RANK[fit.experience]) return false;
  return requiredEquipment(entries).every(need => fit.equipment?.includes(need) ?? true);
}

export function canUseExercise(exercise: CatalogExercise, equipment: Equipment): boolean {
  const need = equipmentNeed(exercise);
  return !need || !equipment || equipment.includes(need);
}
