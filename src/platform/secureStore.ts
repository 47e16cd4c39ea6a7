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
