// Everything that has to hold, ending in one plain line. `npm test -- <words>` passes the words on to jest.
import { spawn } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';

const RESULTS = 'dist/jest.json';
// The tests' build must not get the server that `.env` may name.
process.env.EXPO_NO_DOTENV = '1';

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

/** Numbers of passed and failed tests. */
async function jest(words) {
  mkdirSync('dist', { recursive: true });
  rmSync(RESULTS, { force: true });
  const args = ['jest', '--forceExit', '--json', `--outputFile=${RESULTS}`, ...words];
  const child = spawn('npx', args, { stdio: ['ignore', 'ignore', 'inherit'] });
  const code = await new Promise(resolve => child.on('close', resolve));
  try {
    const result = JSON.parse(readFileSync(RESULTS, 'utf8'));
    const { numPassedTests, numFailedTests, numRuntimeErrorTestSuites, numPendingTests } = result;
    let failed = numFailedTests + numRuntimeErrorTestSuites;
    if (code && !failed) failed = 1;
    if (numPendingTests) {
      console.log(`FAILED  ${numPendingTests} tests were left out: look for "only" and "skip"`);
      failed += 1;
    }
    return [numPassedTests, failed];
  } catch {
    return [0, 1]; // Jest ended without a result.
  }
}

const checks = [
  run('types', 'npm run -s types'),
  run('lint, layers, floors and format', 'npm run -s lint'),
  run('web build', 'npm run -s web'),
];
// The browser tests come after the other checks, because they need the web build and a machine that
// isn't busy.
await Promise.all(checks);
const android = run('Android bundle', 'npm run -s android:bundle');
const [passed, failed] = await jest(process.argv.slice(2));
const others = await Promise.all([...checks, android]);
const good = others.filter(Boolean).length;
console.log(`${passed + good} passed, ${failed + others.length - good} failed`);
process.exitCode = failed + others.length - good ? 1 : 0;
