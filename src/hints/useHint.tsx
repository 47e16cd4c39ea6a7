import { useFocusEffect } from 'expo-router';
import { type ReactElement, type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { type ToastHandle, useToast } from '@/foundation/toast/useToast';
import { pauseTouches } from '@/foundation/touchPauseStore';
import { useKeyboardShown } from '@/foundation/useKeyboardShown';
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
import { useSteady } from '@/workout-ui/useSteady';

export interface ScreenHint<B = unknown> {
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
  /** The user has put the hint away. */
  close: () => void;
  /** Of a screen without a toast of its own. */
  toast: ReactElement | null;
  account: HintAccount;
  /** What the screen asked to have beside its hints. */
  beside: B | undefined;
}

interface HintOptions<B> {
  /** Something lies on top of the screen. */
  blocked?: boolean;
  /** The screen's own toast. */
  toast?: ToastHandle;
  /**
   * Names what the screen shows. As long as it stays, hints begin and end only when nobody touches
   * the screen, or when the user answers them: nothing may come or go under the finger.
   */
  scene?: string;
  /** Only one hint at each visit. */
  single?: boolean;
  /** What else is shown for the same account. It stands among what can be tapped, so it stays as long as the scene. */
  beside?: (account: HintAccount) => B;
}

/** The hint of a screen; no facts mean that it wants none now. */
export function useHint<B>(
  facts: HintScreenFacts | null,
  { blocked = false, toast: screenToast, scene = '', single = false, beside }: HintOptions<B> = {},
): ScreenHint<B> {
  const access = useHintAccount();
  const { account, switchOff, switchOn, markShown } = access;
  const ownToast = useToast();
  const toast = screenToast ?? ownToast;
  const keyboard = useKeyboardShown();
  const { visits, countView } = useVisit(access);
  const [answers, setAnswers] = useState(0);
  const [followed, setFollowed] = useState<string | null>(null);
  useFocusEffect(
    useCallback(() => {
      setAnswers(0);
      setFollowed(null);
    }, []),
  );

  const covered = blocked || keyboard || toast.visible;
  const isDue = facts !== null && !(single && answers > 0);
  const picked = isDue ? pickHint(facts, account) : null;
  // Nobody can switch hints off from the very first one.
  const offAllowed = HINTS.some(hint => account.shown.includes(hint.key));
  const { ready } = account;
  const known = ready && account.doneWorkouts !== null;
  const visit = [scene, visits, known].join(' ');
  const steady = useSteady(
    picked && { ...picked, offAllowed },
    [visit, ready, facts !== null, answers].join(' '),
    covered,
  );
  // It goes at once, for the finger is on what it points at; the next one waits its time.
  const shown = steady?.key === followed ? null : steady;
  const kept = useSteady(beside?.(account), visit, true);

  const latest = useRef({ account, markShown, shown });
  useEffect(() => {
    latest.current = { account, markShown, shown };
  });
  const target = useCallback((key: string) => {
    const { account: now, markShown: mark, shown: plated } = latest.current;
    if (now.ready && !now.shown.includes(key)) mark(key);
    if (plated?.key === key) setFollowed(key);
  }, []);

  const close = useCallback(() => {
    pauseTouches(); // What lay under the hint comes under the finger.
    setAnswers(count => count + 1);
  }, []);

  // The same as long as it draws the same: a card need not be drawn again for it.
  const plate = useCallback<ScreenHint['plate']>(
    (key, tail, style, children) => {
      if (shown?.key !== key) return null;
      const turnOff = () => {
        close();
        switchOff();
        const turnOn = () => {
          switchOn();
          setAnswers(0);
        };
        toast.show({ message: HINTS_OFF_TOAST, actionLabel: 'Отменить', onAction: turnOn });
      };
      return (
        <HintPlate
          // Each visit counts as a view.
          key={`${key} ${visits}`}
          text={shown.text}
          tail={tail}
          style={style}
          onOk={() => {
            close();
            markShown(key);
          }}
          onOff={turnOff}
          offAllowed={shown.offAllowed}
          onShown={() => countView(key)}
        >
          {children}
        </HintPlate>
      );
    },
    [shown, visits, toast, close, switchOff, switchOn, markShown, countView],
  );

  return {
    key: shown?.key ?? null,
    plate,
    target,
    close,
    toast: screenToast ? null : ownToast.element,
    account,
    beside: kept,
  };
}

/** One visit of the screen: a hint counts once in it, and is retired after too many without an answer. */
function useVisit(access: ReturnType<typeof useHintAccount>) {
  // Counted when the screen comes back: it isn't drawn anew to be left.
  const [visits, setVisits] = useState(0);
  const isAway = useRef(false);
  const displayed = useRef(new Set<string>());
  const latest = useRef(access);
  useEffect(() => {
    latest.current = access;
  });

  useFocusEffect(
    useCallback(() => {
      if (isAway.current) setVisits(count => count + 1);
      isAway.current = false;
      const keys = displayed.current;
      return () => {
        isAway.current = true;
        const { userId, isShown, markShown } = latest.current;
        for (const key of keys) {
          if (userId && !isShown(key) && hintViews(userId, key) >= MAX_UNANSWERED) markShown(key);
        }
        keys.clear();
      };
    }, []),
  );

  const { userId } = access;
  const countView = useCallback(
    (key: string) => {
      if (!userId || isAway.current || displayed.current.has(key)) return;
      displayed.current.add(key);
      void noteHintView(userId, key);
    },
    [userId],
  );
  return { visits, countView };
}
