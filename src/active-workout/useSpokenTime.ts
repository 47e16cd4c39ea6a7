import { useState } from 'react';

/**
 * The time for the label of a button. It stands still while the button has the focus and the `phase` stays
 * the same, because a screen reader would say every second aloud.
 */
export function useSpokenTime<T>(time: T, phase: string) {
  const [told, setTold] = useState<{ time: T; phase: string } | null>(null);
  const tell = () => setTold({ time, phase });
  if (told && told.phase !== phase) tell();
  return { time: told ? told.time : time, events: { onFocus: tell, onBlur: () => setTold(null) } };
}
