import { useRef, useState } from 'react';

import { useIsStillOpen } from '@/foundation/ui/sheet/useIsStillOpen';

interface WeekGoalSource {
  goal: number;
  /** False while the diary may still turn out to have another goal. */
  known?: boolean;
  /** Resolves to an error text, or to null. */
  save: (daysPerWeek: number) => Promise<string | null>;
}

/** Opens the sheet for the week's goal: `<WeekGoalSheet {...sheet} />`. */
export function useWeekGoalSheet({ goal, known = true, save }: WeekGoalSource) {
  const [visible, setVisible] = useState(false);
  const [error, setError] = useState('');
  /** Chosen and not answered yet. */
  const [picked, setPicked] = useState<number | null>(null);
  const last = useRef<Promise<unknown>>(Promise.resolve());
  const newest = useRef<number | null>(null);
  const isSameOpening = useIsStillOpen(visible);
  const value = picked ?? (known ? goal : undefined);

  function open() {
    setError('');
    setVisible(true);
  }

  async function onPick(chosen: number) {
    setError('');
    if (chosen === value) {
      if (picked === null) setVisible(false);
      return;
    }
    setPicked(chosen);
    newest.current = chosen;
    // One after another: two goals on their way could arrive in the wrong order.
    const saved = last.current.then(() => (newest.current === chosen ? save(chosen) : null));
    last.current = saved;
    const failure = await saved;
    if (newest.current !== chosen) return; // The last choice counts.
    newest.current = null;
    setPicked(null);
    if (!isSameOpening()) return;
    if (failure) setError(failure);
    else setVisible(false);
  }

  return {
    open,
    sheet: { visible, error, value, onPick, onClose: () => setVisible(false) },
  };
}
