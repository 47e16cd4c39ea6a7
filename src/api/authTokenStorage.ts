import { secureStore } from '@/platform/secureStore';
import type { SecureStore } from '@/platform/secureStore';

const KEY = 'vandelorix-auth-token';

export type AuthTokenStorage = ReturnType<typeof createAuthToken>;

export function createAuthToken(secure: SecureStore) {
  /** Holds the token where there is no secure store. */
  let slot: string | null = null;
  let signIn = 0;
  /** True from the moment of signing out, even when the store refuses to delete the token. */
  let signedOut = false;

  return {
    /** Changes with every sign-in and sign-out: an answer asked for under another number belongs to another account. */
    signInNumber: () => signIn,

    getAuthToken: async (): Promise<string | null> => {
      const available = await secure.isAvailable();
      if (signedOut) return null;
      return available ? secure.get(KEY) : slot;
    },

    // The number rises before and after the write: meanwhile readers may get the old token.
    setAuthToken: async (token: string) => {
      signIn += 1;
      if (await secure.isAvailable()) await secure.set(KEY, token);
      else slot = token;
      signedOut = false;
      signIn += 1;
    },

    clearAuthToken: async () => {
      signIn += 1;
      signedOut = true;
      if (await secure.isAvailable()) await secure.remove(KEY);
      else slot = null;
      signedOut = false;
    },
  };
}

export const { getAuthToken, setAuthToken, clearAuthToken, signInNumber } =
  createAuthToken(secureStore);
