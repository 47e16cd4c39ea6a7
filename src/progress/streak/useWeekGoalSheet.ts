import { useCallback, useRef, useState } from 'react';

interface WeekGoalSource {
  goal: number;
  /** Resolves to an error text, or to null. */
  save: (daysPerWeek: number) => Promise<string | null>;
}

/** Opens the sheet for the week's goal: `<WeekGoalSheet {...sheet} />`. */
export function useWeekGoalSheet({ goal, save }: WeekGoalSource) {
  const [visible, setVisible] = useState(false);
  const [error, setError] = useState('');
  const saving = useRef(false);

  const open = useCallback(() => {
    setError('');
    setVisible(true);
  }, []);
  const onClose = useCallback(() => setVisible(false), []);

  async function onPick(picked: number) {
    // Two goals on their way could arrive in the wrong order.
    if (saving.current) return;
    setError('');
    if (picked === goal) {
      setVisible(false);
      return;
    }
    saving.current = true;
    const failure = await save(picked);
    saving.current = false;
    if (failure) setError(failure);
    else setVisible(false);
  }

  return { open, sheet: { visible, error, value: goal, onClose, onPick } };
}
