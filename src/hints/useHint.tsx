import { useFocusEffect } from 'expo-router';
import { type ReactElement, type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { useKeyboardShown } from '@/foundation/useKeyboardShown';
import { type ToastHandle, useToast } from '@/foundation/useToast';
import {
  type HintAccount,
  type HintScreenFacts,
  HINTS,
  HINTS_OFF_TOAST,
  MAX_UNANSWERED,
  pickHint,
} from '@/hints/hintCatalogue';
import { HintPlate, type HintTail } from '@/hints/HintPlate';
import { hintViews, noteHintView } from '@/hints/hintViewsStore';
import { useHintAccount } from '@/hints/useHintAccount';

export interface ScreenHint {
  /** The hint that the screen shows now. */
  key: string | null;
  /** Stands wherever the hint can appear; draws only the picked one. */
  plate: (
    key: string,
    tail?: HintTail | null,
    style?: StyleProp<ViewStyle>,
    children?: ReactNode,
  ) => ReactElement | null;
  /** The user does what the hint teaches. */
  target: (key: string) => void;
  /** Of a screen without a toast of its own. */
  toast: ReactElement | null;
  account: HintAccount;
}

interface HintOptions {
  /** Something lies on top of the screen. */
  blocked?: boolean;
  /** The screen's own toast. */
  toast?: ToastHandle;
  /** Under a sheet or a toast the hint only fades: what stands below it must not move. */
  keepsPlace?: boolean;
}

const FADED = { opacity: 0.4 };

/** The hint of a screen; no facts mean that it wants none now. */
export function useHint(facts: HintScreenFacts | null, options: HintOptions = {}): ScreenHint {
  const access = useHintAccount();
  const { account, switchOff, switchOn, markShown } = access;
  const ownToast = useToast();
  const toast = options.toast ?? ownToast;
  const keyboard = useKeyboardShown();
  const { focused, countView } = useVisit(access);

  const covered = options.blocked || toast.visible;
  const blocked = keyboard || (covered && !options.keepsPlace);
  const next = facts && focused ? pickHint(facts, account, blocked) : null;
  // What lies on top lets no other hint begin.
  const [uncovered, setUncovered] = useState(next?.key);
  if (!covered && uncovered !== next?.key) setUncovered(next?.key);
  const picked = covered && next?.key !== uncovered ? null : next;

  const turnOff = () => {
    switchOff();
    toast.show({ message: HINTS_OFF_TOAST, actionLabel: 'Отменить', onAction: switchOn });
  };

  const latest = useRef({ account, markShown });
  useEffect(() => {
    latest.current = { account, markShown };
  });
  const target = useCallback((key: string) => {
    const { account: now, markShown: mark } = latest.current;
    if (now.ready && !now.shown.includes(key)) mark(key);
  }, []);

  return {
    key: picked?.key ?? null,
    plate: (key, tail, style, children) =>
      picked?.key === key ? (
        <HintPlate
          key={key}
          text={picked.text}
          tail={tail}
          style={covered ? [style, FADED] : style}
          onOk={() => markShown(key)}
          onOff={turnOff}
          // Nobody can switch hints off from the very first one.
          offAllowed={HINTS.some(hint => account.shown.includes(hint.key))}
          onShown={() => countView(key)}
        >
          {children}
        </HintPlate>
      ) : null,
    target,
    toast: options.toast ? null : ownToast.element,
    account,
  };
}

/** One visit of the screen: a hint counts once in it, and is retired after too many without an answer. */
function useVisit(access: ReturnType<typeof useHintAccount>) {
  const [focused, setFocused] = useState(true);
  const displayed = useRef(new Set<string>());
  const latest = useRef(access);
  useEffect(() => {
    latest.current = access;
  });

  useFocusEffect(
    useCallback(() => {
      setFocused(true);
      const keys = displayed.current;
      return () => {
        setFocused(false);
        const { userId, isShown, markShown } = latest.current;
        for (const key of keys) {
          if (userId && !isShown(key) && hintViews(userId, key) >= MAX_UNANSWERED) markShown(key);
        }
        keys.clear();
      };
    }, []),
  );

  const countView = (key: string) => {
    const { userId } = access;
    if (!userId || displayed.current.has(key)) return;
    displayed.current.add(key);
    void noteHintView(userId, key);
  };
  return { focused, countView };
}
