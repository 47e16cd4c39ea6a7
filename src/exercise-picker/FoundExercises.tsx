import { memo, useCallback } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { type FilterStore, hasFilters, noFilters } from '@/exercise-picker/filters/pickerFilters';
import { PickerList, type PickerListProps } from '@/exercise-picker/PickerList';
import { usePickerItems } from '@/exercise-picker/usePickerItems';
import { Awaited } from '@/workout-ui/Awaited';

interface FoundExercisesProps extends Omit<
  PickerListProps,
  'items' | 'filters' | 'resetShown' | 'onMore'
> {
  filters: FilterStore;
  /** Muscles that still recover. */
  tired: ReadonlySet<string>;
}

/** The exercises that pass the filters. */
export const FoundExercises = memo(function FoundExercises({
  filters: newest,
  tired,
  ...list
}: FoundExercisesProps) {
  const { items, filters } = usePickerItems(newest, tired);
  const showAll = useCallback(() => newest.set(now => noFilters(now.query)), [newest]);
  const isAwaited = useWorkout(store => store.catalog === undefined);
  if (isAwaited) return <Awaited list="catalog" page />;
  return (
    <PickerList
      {...list}
      items={items}
      filters={filters}
      resetShown={hasFilters(filters)}
      onMore={showAll}
    />
  );
});
