type Members = Readonly<Record<string, unknown>>;

/** Whether two plain records say the same, though they were made at different times. */
export function sameContent(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length &&
    keys.every(
      key => Object.hasOwn(b, key) && sameContent((a as Members)[key], (b as Members)[key]),
    )
  );
}

/** For `memo`: compares the named properties by content and all others by identity. */
export function sameProps<P extends object>(...records: (keyof P)[]) {
  return (a: P, b: P) => {
    const keys = Object.keys({ ...a, ...b }) as (keyof P)[];
    return keys.every(key =>
      records.includes(key) ? sameContent(a[key], b[key]) : Object.is(a[key], b[key]),
    );
  };
}
