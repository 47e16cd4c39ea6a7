/** One collator for all: making one costs far more than a comparison. */
const russian = new Intl.Collator('ru');

export const byName = (a: { name: string }, b: { name: string }): number =>
  russian.compare(a.name, b.name);
