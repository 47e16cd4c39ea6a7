import type { Store } from '@/foundation/store/store';

/** What the user has narrowed the list to. */
export interface PickerFilters {
  query: string;
  muscleIds: readonly string[];
  equipment: readonly string[];
  favoritesOnly: boolean;
}

/** A store, so that a letter typed in the search redraws only the components that read it. */
export type FilterStore = Store<PickerFilters>;

export const emptyFilters = (query = ''): PickerFilters => ({
  query,
  muscleIds: [],
  equipment: [],
  favoritesOnly: false,
});

export const hasFilters = ({ muscleIds, equipment, favoritesOnly }: PickerFilters): boolean =>
  favoritesOnly || muscleIds.length > 0 || equipment.length > 0;
