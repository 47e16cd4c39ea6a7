import type { CatalogExercise } from '@/records/workoutRecords';

/** One collator for all, made when something is sorted first: making one costs far more than a comparison. */
let russian: Intl.Collator | undefined;

export function byName(a: { name: string }, b: { name: string }): number {
  russian ??= new Intl.Collator('ru');
  return russian.compare(a.name, b.name);
}

type Exercises = readonly CatalogExercise[];

const sorted = new WeakMap<Exercises, Exercises>();

/** All that can be chosen, in the order of names. Sorted once per list. */
export function choicesByName(catalogue: Exercises): Exercises {
  const choices =
    sorted.get(catalogue) ?? catalogue.filter(exercise => !exercise.is_archived).sort(byName);
  sorted.set(catalogue, choices);
  return choices;
}
