/** Entries or sets by their position in the workout; a copy. */
export function sortedByPosition<T extends { position: number }>(
  items: readonly T[] | null | undefined,
): T[] {
  return [...(items ?? [])].sort((a, b) => a.position - b.position);
}
