import { isDeepEqual } from '@/foundation/store/isDeepEqual';

/** For `memo`: compares the named properties by content and all others by identity. */
export function propsComparator<P extends object>(...records: (keyof P)[]) {
  return (a: P, b: P) => {
    const keys = Object.keys({ ...a, ...b }) as (keyof P)[];
    return keys.every(key =>
      records.includes(key) ? isDeepEqual(a[key], b[key]) : Object.is(a[key], b[key]),
    );
  };
}
