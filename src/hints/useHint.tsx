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
  /** Another number each time that the screen opens. */
  visit: number;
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
  /** The screen is in front, has drawn its content and can tell what the user needs. */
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
  const { account, userId, switchOff, switchOn, markShown } = useHintAccount();
  const ownToast = useToast();
  const toast = screenToast ?? ownToast;
  const countView = useViewCount(userId, markShown, seen);

  const { ready, own, doneWorkouts } = account;
  const isKnown = ready && (!own || doneWorkouts !== null);
  const isOpen = useIsFocused() && facts !== null && isKnown;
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

  // When the hint comes or goes, something else is under the finger.
  useEffect(() => {
    if (!hint) return undefined;
    pauseTouches();
    return pauseTouches;
  }, [hint]);

  const target = useCallback((key: string) => ready && markShown(key), [ready, markShown]);
  const close = useCallback(() => setVisit(now => ({ ...now, hint: null })), []);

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
          key={`${key} ${number}`}
          text={hint.text}
          tail={tail}
          style={style}
          onOk={() => {
            close();
            markShown(key);
          }}
          onOff={turnOff}
          offAllowed={hint.offAllowed}
          onShown={() => countView(key)}
        >
          {children}
        </HintPlate>
      );
    },
    [hint, number, toast, close, switchOff, switchOn, markShown, countView],
  );

  return {
    visit: number,
    key: hint?.key ?? null,
    plate,
    target,
    close,
    toast: screenToast ? null : ownToast.element,
    account,
  };
}

/** A hint counts once in each visit in which it is seen, and is retired after too many without an answer. */
function useViewCount(userId: string | null, markShown: (key: string) => void, seen: boolean) {
  /** The hints that this visit has drawn, and whether they have counted. */
  const drawn = useRef(new Map<string, boolean>());
  const isSeen = useRef(seen);
  const count = useCallback(() => {
    if (!userId || !isSeen.current) return;
    for (const [key, hasCounted] of drawn.current) {
      if (!hasCounted) void noteHintView(userId, key);
      drawn.current.set(key, true);
    }
  }, [userId]);
  useEffect(() => {
    isSeen.current = seen;
    count();
  }, [seen, count]);

  useFocusEffect(
    useCallback(() => {
      const keys = drawn.current;
      return () => {
        for (const key of keys.keys()) {
          if (userId && hintViews(userId, key) >= MAX_UNANSWERED) markShown(key);
        }
        keys.clear();
      };
    }, [userId, markShown]),
  );
  return useCallback(
    (key: string) => {
      if (!drawn.current.has(key)) drawn.current.set(key, false);
      count();
    },
    [count],
  );
}
