import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { type Athlete, athletesChips } from '@/coach/list/athletesFilter';
import { athletesViewStore, changeAthletesView } from '@/coach/list/athletesViewStore';
import { FilterStrip } from '@/coach/list/FilterStrip';
import { SearchField } from '@/exercise-picker/SearchField';
import { useStore } from '@/foundation/store/useStore';
import { spacing } from '@/foundation/theme/palettes';

/** The list gets a search field from this number of athletes on. */
const SEARCHED_FROM = 10;

/** Narrows the list: by name once it is long, and by what there is to do. */
export function AthletesTools({ athletes }: { athletes: readonly Athlete[] }) {
  const query = useStore(athletesViewStore, view => view.query);
  const filter = useStore(athletesViewStore, view => view.filter);
  const chips = useMemo(() => athletesChips(athletes), [athletes]);
  return (
    <>
      {(athletes.length >= SEARCHED_FROM || query.trim() !== '') && (
        <View style={styles.search}>
          <SearchField
            placeholder="Поиск по имени"
            label="Поиск по имени"
            value={query}
            onChange={text => changeAthletesView({ query: text })}
          />
        </View>
      )}
      <FilterStrip
        chips={chips}
        selected={filter}
        onSelect={next => changeAthletesView({ filter: next })}
      />
    </>
  );
}

const styles = StyleSheet.create({ search: { paddingHorizontal: spacing.page, paddingTop: 4 } });
