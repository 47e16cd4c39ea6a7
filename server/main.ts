import { parseArgs } from 'node:util';

import { addSetupToken } from './account/accounts';
import { openDatabase } from './base/database';
import { createServer, type RunningServer } from './createServer';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    demo: { type: 'boolean', default: false },
    host: { type: 'string', default: process.env.HOST || '127.0.0.1' },
    port: { type: 'string', default: process.env.PORT || '8080' },
    data: { type: 'string' },
    web: { type: 'string', default: 'dist/web' },
  },
});

const databaseFile =
  values.data ?? (values.demo ? 'data/demo.sqlite' : process.env.DATA_FILE || 'data/diary.sqlite');

function printSetupLink(email: string | undefined) {
  const db = openDatabase(databaseFile);
  const token = email ? addSetupToken(db, email) : null;
  db.close();
  if (token) {
    console.log(`One-time token, valid for 14 days: ${token}`);
    console.log(`The app opens it as /?setup=${token}`);
  } else {
    console.error(email ? `There is no account ${email}` : 'Usage: setup-link <email>');
    process.exitCode = 1;
  }
}

function printAccess({ url, demo }: RunningServer) {
  console.log(`Diary server: ${url}`);
  if (!demo) return;
  console.log(`\nDemo accounts, password ${demo.password}:`);
  for (const { email, what } of demo.accounts) console.log(`  ${email.padEnd(20)}${what}`);
  console.log('\nOpen invite codes:');
  for (const { code, what } of demo.invites) console.log(`  ${code.padEnd(20)}${what}`);
  console.log(`\nNew password for ${demo.setup.email}: ${url}/?setup=${demo.setup.token}`);
  console.log(`Shared set: ${url}/share#token=${demo.share}`);
}

/** A slip of the pen must not open the server to everybody. */
function registration(): 'open' | 'invite' {
  const word = process.env.REGISTRATION || 'open';
  if (word === 'open' || word === 'invite') return word;
  throw new Error(`REGISTRATION is "open" or "invite", not "${word}"`);
}

async function start() {
  const server = await createServer({
    databaseFile,
    webFolder: values.web,
    host: values.host,
    port: Number(values.port),
    demo: values.demo,
    registration: registration(),
  });
  printAccess(server);
  const stop = () => void server.close().then(() => process.exit(0));
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
}

const [command, email] = positionals;
if (command === 'setup-link') {
  printSetupLink(email);
} else if (command) {
  console.error(`Unknown command: ${command}`);
  process.exitCode = 1;
} else {
  start().catch((error: unknown) => {
    console.error(error instanceof Error ? error.message : error);
    process.exitCode = 1;
  });
}
