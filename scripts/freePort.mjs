// Runs before the long build, so that a taken port is found at once.
import { existsSync } from 'node:fs';
import { createServer } from 'node:net';

// A Node too old for this is refused by install.mjs, which comes next.
if (existsSync('.env')) process.loadEnvFile?.();
const port = Number(process.env.PORT || 8080);

if (!(port < 65_536)) {
  console.error(`PORT is a number up to 65535, not "${process.env.PORT}"`);
  process.exit(1);
}
const server = createServer();
server.once('error', ({ code }) => {
  if (code !== 'EADDRINUSE') return;
  console.error(
    `Port ${port} is taken by another program. Choose another one with PORT, such as PORT=${port === 8090 ? 8091 : 8090}.`,
  );
  process.exitCode = 1;
});
server.listen(port, process.env.HOST || '127.0.0.1', () => server.close());
