import { useFocusEffect, useIsFocused } from 'expo-router';
import { type ReactElement, type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { type ToastHandle, useToast } from '@/foundation/toast/useToast';
import { pauseTouches } from '@/foundation/touchPauseStore';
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
  /** The hint of this visit, until it is closed. */
  key: string | null;
  /** Stands wherever the hint can appear; draws only the picked one. */
  plate: (
    key: string,
    tail?: HintTail | null,
    style?: StyleProp<ViewStyle>,
    children?: ReactNode,
  ) => ReactElement | null;
  /** Call when the user does what the hint teaches: it is not shown at the next visit. */
  target: (key: string) => void;
  /** Call when the user has put the hint away. */
  close: () => void;
  /** The toast of a screen that has none of its own. */
  toast: ReactElement | null;
  account: HintAccount;
}

interface HintOptions {
  /** Something lies on top of the screen. */
  blocked?: boolean;
  /** The screen's own toast. */
  toast?: ToastHandle;
  /** False while the part of the screen with the hint is turned away. */
  seen?: boolean;
}

interface Visit {
  /** The screen is in front and has drawn its content. */
  isOpen: boolean;
  number: number;
  hint: { key: string; text: string; offAllowed: boolean } | null;
}

/**
 * The hint of a screen; no facts mean that its content isn't drawn yet, or that it wants none. It is
 * chosen when the screen opens and stays until the user closes it, so that nothing moves under the
 * finger: what becomes due meanwhile waits for the next visit.
 */
export function useHint(
  facts: HintScreenFacts | null,
  { blocked = false, toast: screenToast, seen = true }: HintOptions = {},
): ScreenHint {
  const access = useHintAccount();
  const { account, switchOff, switchOn, markShown } = access;
  const ownToast = useToast();
  const toast = screenToast ?? ownToast;
  const countView = useViewCount(access);

  const isOpen = useIsFocused() && facts !== null;
  const visitAfter = (last: Visit): Visit => {
    if (!isOpen) return { ...last, isOpen };
    const picked = pickHint(facts, account, blocked || toast.visible);
    // The very first hint doesn't offer to switch hints off.
    const offAllowed = HINTS.some(({ key }) => account.shown.includes(key));
    return { isOpen, number: last.number + 1, hint: picked && { ...picked, offAllowed } };
  };
  const [visit, setVisit] = useState(() => visitAfter({ isOpen: false, number: 0, hint: null }));
  if (visit.isOpen !== isOpen) setVisit(visitAfter(visit));
  const { number, hint } = visit;

  const latest = useRef({ account, markShown });
  useEffect(() => {
    latest.current = { account, markShown };
  });
  const target = useCallback((key: string) => {
    const { account: now, markShown: mark } = latest.current;
    if (now.ready && !now.shown.includes(key)) mark(key);
  }, []);

  const close = useCallback(() => {
    pauseTouches(); // What lay under the hint is under the finger now.
    setVisit(now => ({ ...now, hint: null }));
  }, []);

  // The same as long as it draws the same: a card need not be drawn again for it.
  const plate = useCallback<ScreenHint['plate']>(
    (key, tail, style, children) => {
      if (hint?.key !== key) return null;
      const turnOff = () => {
        close();
        switchOff();
        const turnOn = () => {
          switchOn();
          setVisit(now => ({ ...now, hint }));
        };
        toast.show({ message: HINTS_OFF_TOAST, actionLabel: 'Отменить', onAction: turnOn });
      };
      return (
        <HintPlate
          // The key makes a new plate for each visit, which counts as a view.
          key={`${key} ${number} ${seen}`}
          text={hint.text}
          tail={tail}
          style={style}
          onOk={() => {
            close();
            markShown(key);
          }}
          onOff={turnOff}
          offAllowed={hint.offAllowed}
          onShown={() => seen && countView(key)}
        >
          {children}
        </HintPlate>
      );
    },
    [hint, number, seen, toast, close, switchOff, switchOn, markShown, countView],
  );

  return {
    key: hint?.key ?? null,
    plate,
    target,
    close,
    toast: screenToast ? null : ownToast.element,
    account,
  };
}

/** A hint counts once in each visit, and is retired after too many without an answer. */
function useViewCount(access: ReturnType<typeof useHintAccount>) {
  const displayed = useRef(new Set<string>());
  const latest = useRef(access);
  useEffect(() => {
    latest.current = access;
  });

  useFocusEffect(
    useCallback(() => {
      const keys = displayed.current;
      return () => {
        const { userId, isShown, markShown } = latest.current;
        for (const key of keys) {
          if (userId && !isShown(key) && hintViews(userId, key) >= MAX_UNANSWERED) markShown(key);
        }
        keys.clear();
      };
    }, []),
  );

  const { userId } = access;
  return useCallback(
    (key: string) => {
      if (!userId || displayed.current.has(key)) return;
      displayed.current.add(key);
      void noteHintView(userId, key);
    },
    [userId],
  );
}
