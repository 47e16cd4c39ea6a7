import { type ReactNode, useEffect, useRef } from 'react';
import { Modal } from 'react-native';

import { pauseTouches } from '@/foundation/touchPauseStore';
import { useModalAnimation } from '@/foundation/useA11y';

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
    >
      {children}
    </Modal>
  );
}

/** Android never says that a window has closed, so its closing time is counted here. */
function useDismissal(visible: boolean, closingMs: number, onDismiss?: () => void) {
  const wasVisible = useRef(false);
  const latest = useRef({ onDismiss, closingMs });
  useEffect(() => void (latest.current = { onDismiss, closingMs }));

  useEffect(() => {
    const closed = wasVisible.current && !visible;
    wasVisible.current = visible;
    if (!closed) return;
    pauseTouches();
    const timer = setTimeout(() => latest.current.onDismiss?.(), latest.current.closingMs);
    return () => clearTimeout(timer);
  }, [visible]);
}
