/** One printed figure: a ratio or a count that does not depend on the machine. */
export interface Line {
  name: string;
  value: number;
  unit?: string;
  /** More than this fails the run. */
  limit?: number;
}

/** What every other file here exports: `.ts` runs in plain Node, `.tsx` where components can be drawn. */
export interface Bench {
  default: () => Promise<Line[]>;
  /** Whom its limits serve, in a word. */
  whoBenefits: string;
}

/** Lines as they are printed and kept. */
export type LineWithBeneficiaries = Line & Pick<Bench, 'whoBenefits'>;

export async function runBench({
  default: measure,
  whoBenefits,
}: Bench): Promise<LineWithBeneficiaries[]> {
  return (await measure()).map(line => ({ ...line, whoBenefits }));
}
