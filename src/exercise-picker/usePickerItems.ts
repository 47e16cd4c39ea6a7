import { useDeferredValue, useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { FilterStore } from '@/exercise-picker/filters/pickerFilters';
import { buildPickerItems } from '@/exercise-picker/pickerItems';
import { buildExerciseUsage } from '@/exercises/search/exerciseUsage';
import { useStore } from '@/foundation/store/useStore';
import type { CatalogExercise } from '@/records/workoutRecords';
import { cachedWorkout } from '@/training-data/workoutDetailsStore';

const NONE: CatalogExercise[] = [];

/** The rows of the list, and the filters that they belong to: while somebody types, the list comes after the letters. */
export function usePickerItems(newest: FilterStore, tired: ReadonlySet<string>) {
  const filters = useDeferredValue(useStore(newest, now => now));
  const catalog = useWorkout(store => store.catalog) ?? NONE;
  const catalogById = useWorkout(store => store.catalogById);
  const favoriteIds = useWorkout(store => store.favorites.ids);
  const recentIds = useWorkout(store => store.recentExerciseIds);
  const history = useWorkout(store => store.history);
  const canCreate = useWorkout(store => store.canEdit);

  const usage = useMemo(() => buildExerciseUsage((history ?? []).map(cachedWorkout)), [history]);
  const items = useMemo(
    () =>
      buildPickerItems({
        ...filters,
        catalog,
        catalogById,
        favoriteIds,
        usage,
        recentIds,
        tired,
        canCreate,
      }),
    [filters, catalog, catalogById, favoriteIds, usage, recentIds, tired, canCreate],
  );
  return { items, filters };
}
