import type { Operation } from './base/operation';
import { NO_RECORD, refuse } from './base/refusal';

/** This server publishes no packages of the app. */
export const updateOperations: Operation[] = [
  '/health',
  '/updates/apk',
  '/download/Vandelorix.apk',
  '/updates/manifest',
  '/updates/assets/:runtimeVersion/:folder/:path{.+}',
].map(path => ({
  method: 'GET',
  path,
  who: 'everybody',
  run: () => (path === '/health' ? { status: 'ok' } : refuse(404, NO_RECORD)),
}));
