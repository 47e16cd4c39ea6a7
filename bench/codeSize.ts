import { globSync, readFileSync, statSync } from 'node:fs';
import { gzipSync } from 'node:zlib';

import { renewBuild } from '../scripts/renewBuild';
import type { Line } from './line';

export const whoBenefits = 'newcomers';

const MB = 1_000_000;
const FIRST_PAGE_LIMIT_MB = 1.5;

/** What people download: the browser's first page and the code inside the Android app. */
export default async function codeSize(): Promise<Line[]> {
  renewBuild('web');
  renewBuild('android:bundle');

  const compressed = globSync('dist/web/_expo/**/*.js').reduce(
    (sum, path) => sum + gzipSync(readFileSync(path)).length,
    0,
  );
  const bytecode = globSync('dist/android/**/*.hbc').reduce(
    (sum, path) => sum + statSync(path).size,
    0,
  );
  return [
    {
      name: 'Script of the first web page, compressed',
      value: compressed / MB,
      unit: 'MB',
      limit: FIRST_PAGE_LIMIT_MB,
    },
    { name: 'Android bytecode', value: bytecode / MB, unit: 'MB' },
  ];
}
