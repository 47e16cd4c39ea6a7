import { writeFileSync } from 'node:fs';

import { type Bench, runBench } from './line';

/** Started by run.ts: draws what the bench in a `.tsx` file asks for. */
test('a drawn bench', async () => {
  const bench = require(`./${process.env.BENCH_FILE}`) as Bench;
  writeFileSync(process.env.BENCH_OUT ?? 'dist/bench.json', JSON.stringify(await runBench(bench)));
}, 300_000);
