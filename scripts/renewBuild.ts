import { execSync } from 'node:child_process';
import { existsSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

const SOURCES = [
  'src',
  'public',
  'assets',
  'app.config.ts',
  'metro.config.js',
  'package-lock.json',
  '.env',
];
const BUILDS = { web: 'dist/web/index.html', 'android:bundle': 'dist/android/metadata.json' };

const time = (file: string) => (existsSync(file) ? statSync(file).mtimeMs : 0);

function newest(path: string): number {
  if (!existsSync(path) || !statSync(path).isDirectory()) return time(path);
  const files = readdirSync(path, { recursive: true, encoding: 'utf8' });
  const built = files.filter(file => !file.includes('.test.'));
  return Math.max(...built.map(file => time(join(path, file))));
}

/** Runs the build again when a source is newer. */
export function renewBuild(name: keyof typeof BUILDS) {
  if (Math.max(...SOURCES.map(newest)) <= time(BUILDS[name])) return;
  console.log(`"npm run ${name}" runs again, because a source is newer than the build`);
  execSync(`npm run -s ${name}`, { stdio: ['ignore', 'ignore', 'inherit'] });
}
