import { useCallback, useRef } from 'react';
import type { TextInputInstance } from 'react-native';

export interface FieldFocus {
  /** For the field's `ref`. */
  register: (key: string) => (input: TextInputInstance | null) => void;
  focus: (key: string) => void;
}

/** The fields of a sheet by their keys. */
export function useFieldFocus(): FieldFocus {
  const inputs = useRef(new Map<string, TextInputInstance | null>());
  const register = useCallback(
    (key: string) => (input: TextInputInstance | null) => void inputs.current.set(key, input),
    [],
  );
  const focus = useCallback((key: string) => inputs.current.get(key)?.focus(), []);
  return { register, focus };
}
