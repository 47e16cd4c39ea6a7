import { createStore, type Store } from '@/foundation/store/store';

/** The account that uses the phone; null while nobody is known. */
export type CurrentAccountStore = Store<{ account: string | null }>;

/** The session tells it. */
export const signedIn: CurrentAccountStore = createStore<{ account: string | null }>({
  account: null,
});
