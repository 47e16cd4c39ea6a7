/** Entries or sets by their position in the workout; a copy. */
export function inOrder<T extends { position: number }>(
  items: readonly T[] | null | undefined,
): T[] {
  return [...(items ?? [])].sort((a, b) => a.position - b.position);
}
