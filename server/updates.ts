import type { Operation } from './base/operation';
import { NO_RECORD, refuse } from './base/refusal';

const forAll = (path: string, run: () => unknown): Operation => ({
  method: 'GET',
  path,
  who: 'everybody',
  run,
});

/** By this header the installed app takes an empty answer for "no update" and not for a failure. */
const noUpdate = () =>
  new Response(null, { status: 204, headers: { 'expo-protocol-version': '1' } });

const unpublished = () => refuse(404, NO_RECORD);

/** This server publishes no newer code and no packages of the app. */
export const updateOperations: Operation[] = [
  forAll('/health', () => ({ status: 'ok' })),
  forAll('/updates/manifest', noUpdate),
  forAll('/updates/apk', unpublished),
  forAll('/download/Vandelorix.apk', unpublished),
  forAll('/updates/assets/:runtimeVersion/:folder/:path{.+}', unpublished),
];
