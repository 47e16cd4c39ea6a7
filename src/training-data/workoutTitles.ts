import type { TemplateRecord } from '@/records/templateTypes';
import type { Catalog, CatalogExercise, WorkoutStatus } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';

const GROUPS: readonly (readonly [label: string, muscles: readonly string[]])[] = [
  ['Грудь', ['chest']],
  ['Спина', ['upper_back', 'lats', 'lower_back', 'traps']],
  ['Плечи', ['front_delts', 'side_delts', 'rear_delts']],
  ['Бицепс', ['biceps']],
  ['Трицепс', ['triceps']],
  ['Предплечья', ['forearms']],
  ['Ноги', ['glutes', 'quads', 'hamstrings', 'adductors', 'abductors', 'calves']],
  ['Пресс', ['abs', 'obliques']],
  ['Кардио', ['cardio']],
  ['Всё тело', ['full_body']],
];

const UNTITLED = 'Тренировка';

interface TitleItem {
  exercise?: Pick<CatalogExercise, 'primary_muscle'> | null;
  sets: number;
}

/** The one or two muscle groups with the most sets, the second in lower case. */
export function titleWords(items: readonly TitleItem[]): string[] {
  const counts = new Map<string, number>();
  for (const { exercise, sets } of items) {
    const group = GROUPS.find(([, muscles]) => muscles.includes(exercise?.primary_muscle ?? ''));
    if (group) counts.set(group[0], (counts.get(group[0]) ?? 0) + Math.max(1, sets));
  }
  return [...counts]
    .sort((a, b) => b[1] - a[1])
    .slice(0, 2)
    .map(([label], index) => (index === 0 ? label : label.toLowerCase()));
}

export function autoTitle(
  entries: readonly Pick<LocalWorkoutExercise, 'exercise_id' | 'sets'>[],
  catalogById: Catalog,
): string {
  const items = entries.map(entry => ({
    exercise: catalogById.get(entry.exercise_id),
    sets: entry.sets.length,
  }));
  return titleWords(items).join(' и ') || UNTITLED;
}

/** Whether exercises can have given the title, and nobody need have typed it. */
export function isAutoTitle(title: string | null | undefined): boolean {
  const [first, ...others] = (title ?? '').split(' и ');
  const isGroup = (word: string) => GROUPS.some(([label]) => label.toLowerCase() === word);
  return (
    !title || title === UNTITLED || (isGroup(first?.toLowerCase() ?? '') && others.every(isGroup))
  );
}

interface TitledEntry {
  exercise_id: string;
  sets?: readonly { completed_at?: string | null }[];
}

/** Names a workout without a title: by what it trains most, or by its only exercise if that is cardio. */
export function computedTitle(
  status: WorkoutStatus,
  entries: readonly TitledEntry[],
  catalogById: ReadonlyMap<string, Pick<CatalogExercise, 'name' | 'primary_muscle'>>,
): string | null {
  const isDone = status === 'done';
  const items = entries.flatMap(({ exercise_id, sets = [] }) => {
    const exercise = catalogById.get(exercise_id);
    const counted = isDone ? sets.filter(set => set.completed_at) : sets;
    return exercise && (counted.length > 0 || !isDone) ? { exercise, sets: counted.length } : [];
  });
  const [exercise, ...others] = new Set(items.map(item => item.exercise));
  if (exercise?.primary_muscle === 'cardio' && others.length === 0) return exercise.name;
  return titleWords(items).join(' и ') || null;
}

export function summaryTitle(
  workout: { title?: string | null; computed_title?: string | null },
  fallback = 'Тренировка',
): string {
  return workout.title?.trim() || workout.computed_title?.trim() || fallback;
}

/** A coach's title stays with the coach's workout: a copy takes only what is the user's own or the system's. */
export function copyableTitle(
  workout: {
    title?: string | null;
    assigned_by_user_id?: string | null;
    source_template_id?: string | null;
  },
  templates: readonly TemplateRecord[] | null | undefined,
): string | null {
  if (workout.assigned_by_user_id) return null;
  const source = workout.source_template_id;
  if (source) {
    const free = templates?.some(
      template =>
        (template.id === source || (template.is_system && template.slug === source)) &&
        (template.is_own || template.is_system) &&
        !template.is_assigned &&
        !template.assigned_by_user_id,
    );
    if (!free) return null;
  }
  return workout.title?.trim() || null;
}
