export const fillWithRandomBytes = (bytes: Uint8Array<ArrayBuffer>) =>
  globalThis.crypto.getRandomValues(bytes);
