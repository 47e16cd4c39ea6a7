import { getRandomValues } from 'expo-crypto';

export function fillWithRandomBytes(bytes: Uint8Array): Uint8Array {
  return getRandomValues(bytes);
}
