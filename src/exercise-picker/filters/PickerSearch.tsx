import type { FilterStore } from '@/exercise-picker/filters/pickerFilters';
import { SearchField } from '@/exercise-picker/SearchField';
import { useStore } from '@/foundation/store/useStore';

export function PickerSearch({ filters }: { filters: FilterStore }) {
  const query = useStore(filters, now => now.query);
  return (
    <SearchField value={query} onChange={text => filters.set(now => ({ ...now, query: text }))} />
  );
}
