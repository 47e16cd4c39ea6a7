import { sameContent } from '@/foundation/store/sameContent';

/** For `memo`: compares the named properties by content and all others by identity. */
export function sameProps<P extends object>(...records: (keyof P)[]) {
  return (a: P, b: P) => {
    const keys = Object.keys({ ...a, ...b }) as (keyof P)[];
    return keys.every(key =>
      records.includes(key) ? sameContent(a[key], b[key]) : Object.is(a[key], b[key]),
    );
  };
}
