import { cpSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';

import { renewBuild } from './renewBuild';

const FOLDER = 'dist/tested-web';
const COPY = 'dist/new-tested-web';

/**
 * Jest calls this before the browser tests. They open the app for the first time again and again, so
 * their copy lacks the hint of compileAhead.mjs, which only helps later starts: it would cost them a
 * fifth of their time. Who names another build cares for it himself.
 */
export default function setUp() {
  // Under `--watch` it is called again and again.
  if ((process.env.WEB_FOLDER || FOLDER) !== FOLDER) return;
  process.env.WEB_FOLDER = FOLDER;
  renewBuild('web');
  rmSync(COPY, { recursive: true, force: true });
  cpSync('dist/web', COPY, { recursive: true });
  const scripts = `${COPY}/_expo/static/js/web`;
  for (const name of readdirSync(scripts)) {
    const script = readFileSync(`${scripts}/${name}`, 'utf8');
    writeFileSync(`${scripts}/${name}`, script.replace(/^\/\/# .*\n/, ''));
  }
  rmSync(FOLDER, { recursive: true, force: true });
  renameSync(COPY, FOLDER);
}
