import { useCallback, useRef } from 'react';
import type { TextInputInstance } from 'react-native';

import { hideKeyboard } from '@/platform/keyboard';

/** The keyboard's own key leads through the fields in the order of their keys. */
export function useNextField(keys: readonly string[], onEnd: () => void = hideKeyboard) {
  const inputs = useRef(new Map<string, TextInputInstance | null>());
  const register = useCallback(
    (key: string, input: TextInputInstance | null) => void inputs.current.set(key, input),
    [],
  );
  const focus = (key: string | undefined) => inputs.current.get(key ?? '')?.focus();
  return {
    focus,
    /** What a field needs to take part. */
    fieldOf: (key: string) => {
      const next = keys[keys.indexOf(key) + 1];
      return {
        ref: (input: TextInputInstance | null) => register(key, input),
        last: next === undefined && onEnd === hideKeyboard,
        onNext: () => (next ? focus(next) : onEnd()),
      };
    },
  };
}
