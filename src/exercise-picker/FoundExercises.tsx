import { memo, useCallback, useDeferredValue, useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { type FilterStore, emptyFilters } from '@/exercise-picker/filters/pickerFilters';
import { buildPickerItems } from '@/exercise-picker/pickerItems';
import { PickerList, type PickerListProps } from '@/exercise-picker/PickerList';
import { buildExerciseUsage } from '@/exercises/search/exerciseUsage';
import { useStore } from '@/foundation/store/useStore';
import type { CatalogExercise } from '@/records/workoutRecords';
import { cachedWorkout } from '@/training-data/workoutDetailsStore';

interface FoundExercisesProps extends Omit<PickerListProps, 'items' | 'filters' | 'onMore'> {
  filters: FilterStore;
  /** Muscles that still recover. */
  tired: ReadonlySet<string>;
}

const NONE: CatalogExercise[] = [];

/** The exercises that pass the filters; while somebody types, they come after the letters. */
export const FoundExercises = memo(function FoundExercises({
  filters: newest,
  tired,
  ...list
}: FoundExercisesProps) {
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
  const showAll = useCallback(() => newest.set(now => emptyFilters(now.query)), [newest]);
  return <PickerList {...list} items={items} filters={filters} onMore={showAll} />;
});
