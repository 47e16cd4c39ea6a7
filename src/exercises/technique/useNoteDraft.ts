import { useCallback, useEffect, useMemo, useRef, useState } from 'react';

import type { ExerciseNote } from '@/exercises/technique/useExerciseNote';
import { onBackground } from '@/platform/appState';

const PAUSE_MS = 1500;

/** A note while it is typed: saved after a pause, and at the latest when its owner leaves the screen. */
export function useNoteDraft({ note, save }: ExerciseNote) {
  const [field, setField] = useState({ text: note, note, dirty: false });
  if (field.note !== note) {
    setField({ ...field, note, text: field.dirty ? field.text : note });
  }

  // With the `save` of the typing: it knows the diary and the exercise that were typed for.
  const unsaved = useRef<{ text: string; save: ExerciseNote['save'] } | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout> | undefined>(undefined);

  const flush = useCallback(() => {
    clearTimeout(timer.current);
    const typed = unsaved.current;
    if (!typed) return;
    unsaved.current = null;
    setField(now => ({ ...now, dirty: false }));
    typed.save(typed.text);
  }, []);
  useEffect(() => flush, [flush]);
  // The phone may end an app that is out of sight, and the browser reloads a page without a word.
  useEffect(() => onBackground(flush), [flush]);

  const type = useCallback(
    (text: string) => {
      setField(now => ({ ...now, text, dirty: true }));
      unsaved.current = { text, save };
      clearTimeout(timer.current);
      timer.current = setTimeout(flush, PAUSE_MS);
    },
    [flush, save],
  );

  return useMemo(() => ({ text: field.text, type, flush }), [field.text, type, flush]);
}
