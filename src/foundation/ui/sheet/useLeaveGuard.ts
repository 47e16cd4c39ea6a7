import { useStepsBack } from '@/foundation/useStepsBack';

/**
 * Asks before unsaved changes are lost, whichever way the user leaves: a button, the system's back
 * or the browser's. The returned function lets the screen go without a question.
 */
export function useLeaveGuard(changed: boolean, message?: string): () => void {
  return useStepsBack(null, changed, message);
}
