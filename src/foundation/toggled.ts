/** The list with the item put in at its end, or taken out. */
export const toggled = <T>(items: readonly T[], item: T): T[] =>
  items.includes(item) ? items.filter(other => other !== item) : [...items, item];
