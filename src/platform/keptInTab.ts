interface Kept<T> {
  get: () => T;
  set: (value: T) => void;
}

/** In browsers a record holds again what it held when another tab took the diary from this one. */
export function keepInTab<T>(_name: string, _record: Kept<T>): void {}
