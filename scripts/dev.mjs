// The server and the reloading web build side by side, until one of them ends.
import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';

// Both parts read `.env` by themselves, but its address is that of the finished app's server.
const env = { ...process.env, EXPO_NO_TELEMETRY: '1' };
if (existsSync('.env')) process.loadEnvFile();
env.EXPO_PUBLIC_API_URL ??= `http://localhost:${process.env.PORT || 8080}`;

const server = ['watch', '--clear-screen=false', 'server/main.ts', ...process.argv.slice(2)];
const parts = [
  // Only the bundler gets the keys, because the server's part would take every second one.
  spawn('tsx', server, { env, stdio: ['ignore', 'inherit', 'inherit'] }),
  spawn('expo', ['start', '--web'], { env, stdio: 'inherit' }),
];

function end(code) {
  for (const part of parts) part.kill();
  process.exitCode ??= code ?? 0;
}

for (const part of parts) part.on('exit', end);
process.on('SIGINT', () => end(0));
process.on('SIGTERM', () => end(0));
