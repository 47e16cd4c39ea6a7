import { secureStore } from '@/platform/secureStore';
import type { SecureStore } from '@/platform/secureStore';

const KEY = 'vandelorix-auth-token';

export interface AuthToken {
  getAuthToken: () => Promise<string | null>;
  setAuthToken: (token: string) => Promise<void>;
  clearAuthToken: () => Promise<void>;
  /** Changes with every sign-in and sign-out: an answer asked for under another number belongs to another account. */
  signInNumber: () => number;
}

export function createAuthToken(secure: SecureStore): AuthToken {
  /** Holds the token where there is no secure store. */
  let slot: string | null = null;
  let signIn = 0;
  /** True from the moment of signing out, even when the store refuses to delete the token. */
  let signedOut = false;

  return {
    signInNumber: () => signIn,

    async getAuthToken() {
      const available = await secure.isAvailable();
      if (signedOut) return null;
      return available ? secure.get(KEY) : slot;
    },

    // The number rises before and after the write, because who reads the token meanwhile may get
    // the old one.
    async setAuthToken(token) {
      signIn += 1;
      if (await secure.isAvailable()) await secure.set(KEY, token);
      else slot = token;
      signedOut = false;
      signIn += 1;
    },

    async clearAuthToken() {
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
