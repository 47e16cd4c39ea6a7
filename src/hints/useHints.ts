import { useEffect, useMemo } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { hintStore } from '@/hints/hintStore';
import { useVandelorix } from '@/session/useVandelorix';

export interface Hints {
  /** What the account has answered is known. */
  ready: boolean;
  disabled: boolean;
  isShown: (key: string) => boolean;
  shownKeys: readonly string[];
  shouldShow: (key: string) => boolean;
  /** Also marks keys before the account's hints are known. */
  markShown: (key: string) => void;
  setDisabled: (disabled: boolean) => void;
  forget: (key: string) => void;
  reset: () => void;
}

const NONE: readonly string[] = [];

/** The signed-in account's hints. */
export function useHints(): Hints {
  const userId = useVandelorix(({ session }) => session?.user.id);
  const state = useStore(hintStore.store, all => {
    const hints = userId ? all[userId] : undefined;
    return hints?.known ? hints.shown : null;
  });

  useEffect(() => {
    if (userId) void hintStore.load(userId);
  }, [userId]);

  const operations = useMemo(() => {
    const forUser =
      <T extends unknown[]>(operation: (userId: string, ...args: T) => void) =>
      (...args: T) => {
        if (userId) operation(userId, ...args);
      };
    return {
      markShown: forUser(hintStore.markShown),
      setDisabled: forUser(hintStore.setDisabled),
      forget: forUser(hintStore.forget),
      reset: forUser(hintStore.reset),
    };
  }, [userId]);

  return useMemo(() => {
    const shownKeys = state?.shown ?? NONE;
    const isShown = (key: string) => shownKeys.includes(key);
    return {
      ready: state !== null,
      disabled: state?.disabled ?? false,
      isShown,
      shownKeys,
      shouldShow: key => state !== null && !state.disabled && !isShown(key),
      ...operations,
    };
  }, [state, operations]);
}
