import { createStore, type Store } from '@/foundation/store/store';

/** The account that uses the phone; null while nobody is known. */
export type SignedIn = Store<{ account: string | null }>;

/** The session tells it. */
export const signedIn: SignedIn = createStore<{ account: string | null }>({ account: null });
