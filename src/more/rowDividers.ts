/** Of rows that come and go, every visible one but the first has a line above it. */
export function rowDividers<Key extends string>(
  rows: readonly (readonly [Key, boolean])[],
): Record<Key, boolean> {
  const first = rows.findIndex(([, visible]) => visible);
  const flags = rows.map(([key, visible], index) => [key, visible && index > first]);
  return Object.fromEntries(flags) as Record<Key, boolean>;
}
