import type { AthletesFilter } from '@/coach/list/athletesFilter';
import { createStore } from '@/foundation/store/store';

/** How the coach left the list: the tab and the panes beside an athlete's screens show the same. */
export interface AthletesView {
  query: string;
  filter: AthletesFilter;
  archiveOpen: boolean;
}

const FRESH: AthletesView = { query: '', filter: 'all', archiveOpen: false };

export const athletesViewStore = createStore<AthletesView>(FRESH);

const TOP = { list: '', offset: 0 };

/** How far the list is scrolled; a store of its own, because scrolling must not redraw anything. */
export const athletesScrollPosition = createStore(TOP);

export function changeAthletesView(patch: Partial<AthletesView>): void {
  athletesViewStore.set(view => ({ ...view, ...patch }));
}

let owner: string | null = null;

/** Another account begins with the whole list. */
export function resetAthletesView(userId: string): void {
  if (owner === userId) return;
  if (owner) {
    athletesViewStore.set(FRESH);
    athletesScrollPosition.set(TOP);
  }
  owner = userId;
}
