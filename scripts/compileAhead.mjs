import { readdirSync, readFileSync, writeFileSync } from 'node:fs';

/**
 * Asks the browser to compile every function of the first script when it first sees it: only what is
 * compiled by the end of the script is kept for later starts, and the app draws itself after that.
 */
const HINT = '//# allFunctionsCalledOnLoad\n';

const folder = `${process.argv[2]}/_expo/static/js/web`;
for (const name of readdirSync(folder)) {
  if (!/^entry-\w+\.js$/.test(name)) continue;
  const script = readFileSync(`${folder}/${name}`, 'utf8');
  if (!script.startsWith(HINT)) writeFileSync(`${folder}/${name}`, HINT + script);
}
