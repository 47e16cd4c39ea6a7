import { writeFileSync } from 'node:fs';

import { type Bench, linesOf, type ServingLine } from './line';

const files = process.env.BENCH_FILES?.split(',') ?? [];
const benches = files.map(file => require(`./${file}`) as Bench);

/** Started by run.ts: draws what the benches in `.tsx` files ask for. */
test('the drawn benches', async () => {
  const lines: ServingLine[] = [];
  for (const bench of benches) lines.push(...(await linesOf(bench)));
  writeFileSync(process.env.BENCH_OUT ?? 'dist/bench.json', JSON.stringify(lines));
}, 300_000);
