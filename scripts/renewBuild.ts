import { execSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';

const SOURCES = [
  'src',
  'public',
  'assets',
  'app.config.ts',
  'metro.config.js',
  'package-lock.json',
];
const BUILDS = { web: 'dist/web/index.html', 'android:bundle': 'dist/android/metadata.json' };

const time = (file: string) => (existsSync(file) ? statSync(file).mtimeMs : 0);

function newest(path: string): number {
  if (!existsSync(path) || !statSync(path).isDirectory()) return time(path);
  const files = readdirSync(path, { recursive: true, encoding: 'utf8' });
  const built = files.filter(file => !file.includes('.test.'));
  return Math.max(...built.map(file => time(join(path, file))));
}

/**
 * Runs the build again when a source is newer, or when `.env` may have given it another server: the
 * tests would register their people there.
 */
export function renewBuild(name: keyof typeof BUILDS) {
  const isNew = Math.max(...SOURCES.map(newest)) <= time(BUILDS[name]);
  // `npm test` says that it has just built without them.
  const mayHaveSettings =
    !process.env.EXPO_NO_DOTENV &&
    existsSync('.env') &&
    readFileSync('.env', 'utf8').includes('EXPO_PUBLIC_');
  if (isNew && !mayHaveSettings) return;
  console.log(`"npm run ${name}" runs again, because the build may be out of date`);
  const env = { ...process.env, EXPO_NO_DOTENV: '1' };
  execSync(`npm run -s ${name}`, { env, stdio: ['ignore', 'ignore', 'inherit'] });
}
