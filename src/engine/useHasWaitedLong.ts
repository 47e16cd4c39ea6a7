import { useOffline } from '@/engine/useOffline';
import { useHasLasted } from '@/foundation/useHasLasted';

export const SLOW_LINE_MS = 5000;

/**
 * Whether waiting for the server has lasted long enough to be shown. It answers sooner on
 * a slow line, where nobody should read that the connection is missing.
 */
export function useHasWaitedLong(isWaiting: boolean): boolean {
  const isLate = useHasLasted(isWaiting, SLOW_LINE_MS);
  const offline = useOffline();
  return isWaiting && (offline || isLate);
}
