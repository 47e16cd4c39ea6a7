/** One printed figure: a ratio or a count that does not depend on the machine. */
export interface Line {
  name: string;
  value: number;
  unit?: string;
  /** More than this fails the run. */
  limit?: number;
}

/** The default export of every other file here: `.ts` runs in plain Node, `.tsx` where components can be drawn. */
export type Bench = () => Promise<Line[]>;
