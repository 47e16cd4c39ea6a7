import { usePreventRemove } from 'expo-router';
import { useState } from 'react';

import { confirmAction } from '@/foundation/ui/sheet/confirmActionService';

/**
 * Asks before unsaved changes are lost, whichever way the user leaves: a button, the system's back
 * or the browser's. The returned function lets the screen go without a question.
 */
export function useLeaveGuard(changed: boolean, message?: string): () => void {
  const [leaving, setLeaving] = useState(false);
  const allow = usePreventRemove(changed && !leaving, ({ repeat }) =>
    confirmAction(
      'Выйти без сохранения?',
      'Выйти',
      () => {
        setLeaving(true);
        repeat();
      },
      message,
    ),
  );
  return () => {
    setLeaving(true);
    allow();
  };
}
