import { memoryDisk } from './memoryDisk';

/** Short secrets, encrypted by the phone. */
export interface SecureStore {
  isAvailable: () => Promise<boolean>;
  get: (key: string) => Promise<string | null>;
  set: (key: string, value: string) => Promise<void>;
  remove: (key: string) => Promise<void>;
}

const { get, set, remove } = memoryDisk();

export const secureStore: SecureStore = { isAvailable: async () => true, get, set, remove };

/** For what the first picture needs; null also where it can't be told at once. */
export const secureNow = (_key: string): string | null => null;
