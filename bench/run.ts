import { spawnSync } from 'node:child_process';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { renewBuild } from '../scripts/renewBuild';
import { type Bench, runBench, type LineWithBeneficiaries } from './line';

/**
 * `npm run bench` prints every line with its last recorded figure; `npm run bench -- training` only
 * those of bench/trainingStats.ts; `npm run bench -- --record` keeps the new figures.
 */
const RECORDED = join(__dirname, 'recorded.json');
const DRAWN = join('dist', 'bench.json');
const NAME_WIDTH = 74;
const OWN_FILES = ['run.ts', 'line.ts', 'drawn.test.tsx', 'shared', 'recorded.json'];

const plain = async (file: string) => runBench((await import(join(__dirname, file))) as Bench);

/** A bench that draws components runs inside of jest, which has what components need. */
function drawn(file: string): LineWithBeneficiaries[] {
  mkdirSync('dist', { recursive: true });
  const { status, stderr } = spawnSync('npx', ['jest', '--silent'], {
    env: { ...process.env, BENCH_FILE: file, BENCH_OUT: DRAWN },
    encoding: 'utf8',
  });
  if (status !== 0) throw new Error(`${file} failed\n${stderr}`);
  return JSON.parse(readFileSync(DRAWN, 'utf8')) as LineWithBeneficiaries[];
}

const figure = (value: number) =>
  Math.abs(value) >= 100 ? value.toFixed(0) : String(Number(value.toPrecision(3)));

/** A measurement that failed is NaN, which counts as over the limit. */
const isTooMuch = ({ value, limit }: LineWithBeneficiaries) =>
  limit !== undefined && !(value <= limit);

function print(lines: LineWithBeneficiaries[], recorded: Record<string, number>) {
  for (const line of lines) {
    const before = recorded[line.name];
    const notes = [before === undefined ? 'new' : `recorded ${figure(before)}`];
    if (line.limit !== undefined) notes.push(`limit ${figure(line.limit)} for ${line.whoBenefits}`);
    if (isTooMuch(line)) notes.push('TOO MUCH');
    const value = `${figure(line.value)} ${line.unit ?? ''}`;
    console.log(`${line.name.padEnd(NAME_WIDTH)}  ${value.padEnd(24)}  ${notes.join(', ')}`);
  }
}

async function main(args: string[]) {
  const words = args.filter(arg => !arg.startsWith('--'));
  const files = readdirSync(__dirname).filter(
    file => !OWN_FILES.includes(file) && (!words.length || words.some(it => file.startsWith(it))),
  );
  const recorded = JSON.parse(readFileSync(RECORDED, 'utf8')) as Record<string, number>;

  const usesBuild = (file: string) =>
    /e2e\/app|shared\/section/.test(readFileSync(join(__dirname, file), 'utf8'));
  if (!process.env.WEB_FOLDER && files.some(usesBuild)) renewBuild('web');

  const lines: LineWithBeneficiaries[] = [];
  for (const file of files) {
    const measured = file.endsWith('.tsx') ? drawn(file) : await plain(file);
    print(measured, recorded);
    lines.push(...measured);
  }

  if (args.includes('--record')) {
    for (const { name, value } of lines) recorded[name] = Number(value.toPrecision(3));
    const sorted = Object.entries(recorded).sort(([a], [b]) => a.localeCompare(b));
    writeFileSync(RECORDED, `${JSON.stringify(Object.fromEntries(sorted), null, 2)}\n`);
  }
  if (lines.some(isTooMuch)) process.exitCode = 1;
}

void main(process.argv.slice(2));
