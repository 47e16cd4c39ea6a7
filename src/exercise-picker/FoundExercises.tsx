import { memo, useCallback } from 'react';

import { type FilterStore, hasFilters, noFilters } from '@/exercise-picker/filters/pickerFilters';
import { PickerList, type PickerListProps } from '@/exercise-picker/PickerList';
import { usePickerItems } from '@/exercise-picker/usePickerItems';

interface FoundExercisesProps extends Omit<
  PickerListProps,
  'items' | 'filters' | 'resetShown' | 'onMore'
> {
  filters: FilterStore;
  /** Muscles that still recover. */
  tired: ReadonlySet<string>;
}

/** What the filters leave of the catalogue. */
export const FoundExercises = memo(function FoundExercises({
  filters: newest,
  tired,
  ...list
}: FoundExercisesProps) {
  const { items, filters } = usePickerItems(newest, tired);
  const showAll = useCallback(() => newest.set(now => noFilters(now.query)), [newest]);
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
