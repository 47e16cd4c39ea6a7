/** A module that only some builds of the phone app carry. */
export function nativeModule<T>(_name: string): T | null {
  return null;
}
