import { useCallback, useRef } from 'react';
import type { TextInputInstance } from 'react-native';

import { hideKeyboard } from '@/platform/keyboard';

export type NextField = ReturnType<typeof useNextField>;

/** The fields of a form by their keys: the keyboard's own key leads from one to the next. */
export function useNextField(onEnd = hideKeyboard) {
  const inputs = useRef(new Map<string, TextInputInstance | null>());
  const register = useCallback(
    (key: string, input: TextInputInstance | null) => void inputs.current.set(key, input),
    [],
  );
  const focus = useCallback((key = '') => inputs.current.get(key)?.focus(), []);
  /** What a `NumberField` needs to take part; `keys` are in the order in which the fields stand. */
  const fieldOf = (key: string, keys: readonly string[]) => {
    const next = keys[keys.indexOf(key) + 1];
    return {
      ref: (input: TextInputInstance | null) => register(key, input),
      last: next === undefined && onEnd === hideKeyboard,
      onNext: () => (next ? focus(next) : onEnd()),
    };
  };
  return { focus, fieldOf };
}
