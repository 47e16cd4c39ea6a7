type Members = Readonly<Record<string, unknown>>;

/** Whether two plain records say the same, though they were made at different times. */
export function isDeepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  // Whole libraries are compared: no list of the members is made.
  let more = 0;
  for (const key in a) {
    if (!Object.hasOwn(b, key) || !isDeepEqual((a as Members)[key], (b as Members)[key])) {
      return false;
    }
    more += 1;
  }
  for (const _ in b) more -= 1;
  return more === 0;
}
