import { useOffline } from '@/engine/useOffline';
import { useLasting } from '@/foundation/useLasting';

const QUICK_MS = 600;

/**
 * Whether what waits for the server is worth a word. The server mostly answers sooner; a line for so
 * short a time would only make the page jump.
 */
export function useHeldUp(isWaiting: boolean): boolean {
  const isLate = useLasting(isWaiting, QUICK_MS);
  const offline = useOffline();
  return isWaiting && (offline || isLate);
}
