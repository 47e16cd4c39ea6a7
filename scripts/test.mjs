// Everything that has to hold, ending in one plain line. `npm test -- <words>` passes the words on to jest.
import { spawn } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';

const RESULTS = 'dist/jest.json';

/** Runs a command and shows what it said only when it failed. */
function run(name, command) {
  return new Promise(resolve => {
    const start = Date.now();
    const child = spawn(command, { shell: true, env: { ...process.env, FORCE_COLOR: '0' } });
    const said = [];
    child.stdout.on('data', text => said.push(text));
    child.stderr.on('data', text => said.push(text));
    child.on('close', code => {
      if (code) process.stdout.write(Buffer.concat(said));
      const seconds = Math.round((Date.now() - start) / 1000);
      console.log(`${code ? 'FAILED' : 'passed'}  ${name} (${seconds} s)`);
      resolve(code === 0);
    });
  });
}

/** One after the other; the rest is skipped, and counts as failed, when one fails. */
async function inTurn(steps) {
  const results = [];
  for (const [name, command] of steps) {
    results.push(!results.includes(false) && (await run(name, command)));
  }
  return results;
}

const checks = await Promise.all([
  inTurn([['types', 'npm run -s types']]),
  inTurn([['lint, layers and floors', 'node scripts/floors.mjs && npx oxlint .']]),
  inTurn([['format', 'npx oxfmt --check .']]),
  inTurn([
    ['web build', 'npm run -s web'],
    ['Android bundle', 'npm run -s android:bundle'],
  ]),
]);

mkdirSync('dist', { recursive: true });
rmSync(RESULTS, { force: true });
const words = process.argv.slice(2).map(word => JSON.stringify(word));
const jest = spawn(`npx jest --forceExit --json --outputFile=${RESULTS} ${words.join(' ')}`, {
  shell: true,
  stdio: ['ignore', 'ignore', 'inherit'],
});
const code = await new Promise(resolve => jest.on('close', resolve));

let passed = checks.flat().filter(Boolean).length;
let failed = checks.flat().length - passed;
try {
  const result = JSON.parse(readFileSync(RESULTS, 'utf8'));
  passed += result.numPassedTests;
  failed += result.numFailedTests + result.numRuntimeErrorTestSuites;
  if (code && !result.numFailedTests && !result.numRuntimeErrorTestSuites) failed += 1;
} catch {
  failed += 1; // Jest ended without a result.
}
console.log(`${passed} passed, ${failed} failed`);
process.exitCode = failed ? 1 : 0;
