import { type ReactElement, type ReactNode, useCallback, useEffect } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { type ToastHandle, useToast } from '@/foundation/toast/useToast';
import { ignoreSecondTap } from '@/foundation/touchPauseStore';
import { type HintAccount, type HintScreenFacts, HINTS_OFF_TOAST } from '@/hints/hintCatalogue';
import { HintPlate, type HintTail } from '@/hints/HintPlate';
import { useHintAccount } from '@/hints/useHintAccount';
import { useHintViewCounter } from '@/hints/useHintViewCounter';
import { usePickedHint } from '@/hints/usePickedHint';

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

/** The hint of a screen; no facts mean that its content isn't drawn yet, or that it wants none. */
export function useHint(
  facts: HintScreenFacts | null,
  { blocked = false, toast: screenToast, seen = true }: HintOptions = {},
): ScreenHint {
  const { account, userId, switchOff, switchOn, markShown } = useHintAccount();
  const ownToast = useToast();
  const toast = screenToast ?? ownToast;
  const { visit, hint, setHint } = usePickedHint(facts, account, blocked || toast.visible);
  const countView = useHintViewCounter(userId, markShown, seen);

  // When the hint comes or goes, something else is under the finger.
  useEffect(() => {
    if (!hint) return undefined;
    ignoreSecondTap();
    return ignoreSecondTap;
  }, [hint]);

  const { ready } = account;
  const target = useCallback((key: string) => ready && markShown(key), [ready, markShown]);
  const close = useCallback(() => setHint(null), [setHint]);

  // The same as long as it draws the same: a card need not be drawn again for it.
  const plate = useCallback<ScreenHint['plate']>(
    (key, tail, style, children) => {
      if (hint?.key !== key) return null;
      function answer() {
        close();
        markShown(key);
      }
      function turnOff() {
        close();
        switchOff();
        toast.show({ message: HINTS_OFF_TOAST, actionLabel: 'Отменить', onAction: turnOn });
      }
      function turnOn() {
        switchOn();
        setHint(hint);
      }
      return (
        <HintPlate
          // The key makes a new plate for each visit, which counts as a view.
          key={`${key} ${visit}`}
          text={hint.text}
          tail={tail}
          style={style}
          onOk={answer}
          onOff={turnOff}
          offAllowed={hint.offAllowed}
          onShown={() => countView(key)}
        >
          {children}
        </HintPlate>
      );
    },
    [visit, hint, setHint, close, toast, switchOff, switchOn, markShown, countView],
  );

  return {
    visit,
    key: hint?.key ?? null,
    plate,
    target,
    close,
    toast: screenToast ? null : ownToast.element,
    account,
  };
}
