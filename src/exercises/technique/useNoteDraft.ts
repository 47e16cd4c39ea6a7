import { useCallback, useEffect, useRef, useState } from 'react';

import type { ExerciseNote } from '@/exercises/technique/useExerciseNote';
import { cleanNote } from '@/exercises/technique/userExerciseNotes';
import { SLOW_SECOND_TAP_MS } from '@/foundation/touchPauseStore';
import { onBackground } from '@/platform/appState';

const PAUSE_MS = 1500;

/**
 * A note while it is typed: saved after a pause, and at the latest when its owner leaves the screen.
 * As long as the field has the focus it keeps what was typed, its last space included.
 */
export function useNoteDraft({ note, save }: ExerciseNote) {
  /** Null: the field shows the note. */
  const [typed, setTyped] = useState<string | null>(null);
  const isFocused = useRef(false);
  /**
   * The note that the typed text was made from: first the one that was shown, then the one saved
   * last.
   */
  const base = useRef<string | null>(null);
  // Kept with the `save` from the moment of typing, which knows the diary and the exercise that
  // were typed for.
  const unsaved = useRef<{ text: string; save: ExerciseNote['save'] } | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout> | undefined>(undefined);

  const flush = useCallback(() => {
    clearTimeout(timer.current);
    const last = unsaved.current;
    unsaved.current = null;
    if (last) {
      last.save(last.text, base.current ?? '');
      base.current = cleanNote(last.text, base.current ?? '');
    }
    if (isFocused.current) return;
    base.current = null;
    setTyped(null);
  }, []);
  useEffect(() => flush, [flush]);
  // Saves when the app goes out of sight, because then the phone may end it and the browser may
  // reload the page.
  const leave = useCallback(() => {
    flush();
    const saved = base.current;
    // Another window may go on with the note. A last space isn't saved, and stands there for whoever is back.
    setTyped(now => (now === saved ? null : now));
  }, [flush]);
  useEffect(() => onBackground(leave), [leave]);

  return {
    flush,
    /** For the text input. */
    field: {
      value: typed ?? note,
      onChangeText: (text: string) => {
        if (typed === null) base.current = note;
        setTyped(text);
        unsaved.current = { text, save };
        clearTimeout(timer.current);
        timer.current = setTimeout(flush, PAUSE_MS);
      },
      onFocus: () => void (isFocused.current = true),
      onBlur: () => {
        isFocused.current = false;
        // Later than the tap that took the focus: a note that changes its height moves what was tapped.
        clearTimeout(timer.current);
        timer.current = setTimeout(flush, SLOW_SECOND_TAP_MS);
      },
    },
  };
}
