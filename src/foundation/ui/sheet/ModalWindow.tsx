import { type ReactNode, useEffect, useRef } from 'react';
import { Modal, useWindowDimensions } from 'react-native';

import { useModalAnimation } from '@/foundation/settings/useA11y';
import { ignoreSecondTap } from '@/foundation/touchPauseStore';
import { SecondTapBlocker } from '@/foundation/ui/sheet/SecondTapBlocker';
import { showKeyboard } from '@/platform/keyboard';

export interface ModalWindowProps {
  visible: boolean;
  animation: 'slide' | 'fade';
  /** What a screen reader calls the window. */
  label?: string;
  /** The system's back button, or Escape in the browser. */
  onRequestClose: () => void;
  /** The window has gone: only now may another one open. */
  onDismiss?: () => void;
  children: ReactNode;
}

const CLOSING_MS = 250;

export function ModalWindow({
  visible,
  animation,
  label,
  onRequestClose,
  onDismiss,
  children,
}: ModalWindowProps) {
  const animationType = useModalAnimation(animation);
  const { height } = useWindowDimensions();
  useDismissal(visible, animationType === 'none' ? 0 : CLOSING_MS, onDismiss);
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      accessibilityLabel={label}
      visible={visible}
      animationType={animationType}
      onRequestClose={onRequestClose}
      onShow={showKeyboard}
    >
      {children}
      <SecondTapBlocker rise={height} />
    </Modal>
  );
}

/** Android never says that a window has closed, so its closing time is counted here. */
function useDismissal(visible: boolean, closingMs: number, onDismiss?: () => void) {
  const wasVisible = useRef(false);
  const latest = useRef({ onDismiss, closingMs });
  useEffect(() => void (latest.current = { onDismiss, closingMs }));

  useEffect(() => {
    if (wasVisible.current === visible) return;
    wasVisible.current = visible;
    ignoreSecondTap();
    if (visible) return;
    const timer = setTimeout(() => latest.current.onDismiss?.(), latest.current.closingMs);
    return () => clearTimeout(timer);
  }, [visible]);
}
