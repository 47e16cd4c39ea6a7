import { useOffline } from '@/engine/useOffline';
import { useHasLasted } from '@/foundation/useHasLasted';

const QUICK_MS = 600;

/**
 * Whether waiting for the server has lasted long enough to be shown. It mostly answers sooner, and a line
 * for so short a time would only make the page jump.
 */
export function useHasWaitedLong(isWaiting: boolean): boolean {
  const isLate = useHasLasted(isWaiting, QUICK_MS);
  const offline = useOffline();
  return isWaiting && (offline || isLate);
}
