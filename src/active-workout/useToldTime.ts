import { useState } from 'react';

/**
 * For the name of a button: while the button has the focus, the time in it stands still until the `phase`
 * changes, because a screen reader would say every second aloud.
 */
export function useToldTime<T>(time: T, phase: string) {
  const [told, setTold] = useState<{ time: T; phase: string } | null>(null);
  const tell = () => setTold({ time, phase });
  if (told && told.phase !== phase) tell();
  return { time: told ? told.time : time, events: { onFocus: tell, onBlur: () => setTold(null) } };
}
