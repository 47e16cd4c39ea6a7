import { createStore } from '@/foundation/store/store';

/** What the pinned header tells of: kept until the app ends, so that the screen opens as it was left. */
export const pinViewStore = createStore<{ view: 'workout' | 'exercise' }>({ view: 'workout' });

export function turnPinView(): void {
  pinViewStore.set(({ view }) => ({ view: view === 'workout' ? 'exercise' : 'workout' }));
}
