import type { SecureStore } from './secureStore';

const PREFIX = 'vandelorix-secure:';

/** Not secure: a browser has no such place. It keeps people signed in over a reload while they try the app. */
export const secureStore: SecureStore = {
  async isAvailable() {
    try {
      return Boolean(window.localStorage);
    } catch {
      return false; // Storage is switched off in this browser.
    }
  },
  get: async key => window.localStorage.getItem(PREFIX + key),
  set: async (key, value) => window.localStorage.setItem(PREFIX + key, value),
  remove: async key => window.localStorage.removeItem(PREFIX + key),
};

export function readSecureSync(key: string): string | null {
  try {
    return window.localStorage.getItem(PREFIX + key);
  } catch {
    return null; // Storage is switched off in this browser.
  }
}
