type Members = Readonly<Record<string, unknown>>;

const isMembers = (value: unknown): value is Members => typeof value === 'object' && value !== null;

/** Records of a list keep their id when others come or go before them. */
const idOf = (one: unknown, at: number) => (isMembers(one) && one.id) || at;

/**
 * `next`, in which all that says the same as in `before` is still the same object, so that it isn't drawn again. An
 * undefined member counts as missing.
 */
export function withEqualParts<T>(before: unknown, next: T): T {
  if (!isMembers(before) || !isMembers(next) || Array.isArray(before) !== Array.isArray(next)) {
    return next;
  }
  if (Array.isArray(next)) {
    const list = before as unknown as unknown[];
    const known = new Map(list.map((one, at) => [idOf(one, at), one]));
    const parts = next.map((one, at) => withEqualParts(known.get(idOf(one, at)), one));
    const isSame = parts.length === list.length && parts.every((one, at) => one === list[at]);
    return (isSame ? before : parts) as T;
  }
  const parts: Record<string, unknown> = {};
  for (const key in next) parts[key] = withEqualParts(before[key], (next as Members)[key]);
  const isSame = Object.keys({ ...before, ...parts }).every(key => parts[key] === before[key]);
  return (isSame ? before : parts) as T;
}
