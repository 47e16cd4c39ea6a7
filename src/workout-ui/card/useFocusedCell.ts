import { useCallback, useState } from 'react';

import type { SetColumn } from '@/workout-ui/set/setTable';

export interface FocusedCell {
  setId: string;
  column: SetColumn;
}

/** Which cell of a card is being edited. */
export function useFocusedCell() {
  const [focused, setFocused] = useState<FocusedCell | null>(null);
  const onFocusCell = useCallback((setId: string, column: SetColumn | null) => {
    setFocused(now => {
      if (column) return { setId, column };
      return now?.setId === setId ? null : now;
    });
  }, []);
  return { focused, onFocusCell };
}
