/** How one exercise is done; each list in the order in which it is read. */
export interface TechniqueEntry {
  setup: readonly string[];
  movement: readonly string[];
  breathing: readonly string[];
  mistakes: readonly string[];
}

/** By the slug of the built-in catalogue. */
export type TechniqueTable = Readonly<Record<string, TechniqueEntry>>;
