import { createMemoryDisk } from './memoryDisk';

/** Short secrets, encrypted by the phone. */
export interface SecureStore {
  isAvailable: () => Promise<boolean>;
  get: (key: string) => Promise<string | null>;
  set: (key: string, value: string) => Promise<void>;
  remove: (key: string) => Promise<void>;
}

const { get, set, remove } = createMemoryDisk();

export const secureStore: SecureStore = { isAvailable: async () => true, get, set, remove };

/** A value read at once, for the first drawing; null also where the store can't answer at once. */
export const readSecureSync = (_key: string): string | null => null;
