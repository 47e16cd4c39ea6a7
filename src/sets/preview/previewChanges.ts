import type { TemplateItem } from '@/records/templateTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import {
  type OneRms,
  resolveItem,
  type TemplateEntry,
} from '@/training-data/library/templateResolution';

/** What the user has changed of a set before starting it. Positions are those of the untouched set, from 0. */
export interface PreviewChanges {
  /** The slug of the exercise that stands in for the set's own. */
  swaps: Readonly<Record<number, string>>;
  removed: readonly number[];
  /** Left in the set although their muscles still rest. */
  kept: readonly number[];
}

export const NO_PREVIEW_CHANGES: PreviewChanges = { swaps: {}, removed: [], kept: [] };

export interface WorkingEntry {
  position: number;
  entry: TemplateEntry;
}

export function workingEntries(
  entries: readonly TemplateEntry[],
  { swaps, removed }: PreviewChanges,
  bySlug: ReadonlyMap<string, CatalogExercise>,
  oneRms: OneRms,
): WorkingEntry[] {
  return entries
    .map((entry, position) => {
      const slug = swaps[position];
      if (!slug) return { position, entry };
      const item = inPlaceOf(entry.source, slug);
      return { position, entry: resolveItem(item, bySlug.get(slug), oneRms) };
    })
    .filter(({ position }) => !removed.includes(position));
}

/** Another exercise keeps the sets and repetitions, but the weight was that of the old one. */
function inPlaceOf({ ...item }: TemplateItem, slug: string): TemplateItem {
  delete item.weight_kg;
  delete item.assignedSets;
  return { ...item, slug };
}
