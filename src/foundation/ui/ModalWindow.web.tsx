import { useState } from 'react';
import { Modal } from 'react-native';

import type { ModalWindowProps } from '@/foundation/ui/ModalWindow';
import { useModalAnimation } from '@/foundation/useA11y';

export function ModalWindow({
  visible,
  animation,
  label,
  onRequestClose,
  onDismiss,
  children,
}: ModalWindowProps) {
  const animationType = useModalAnimation(animation);
  // The browser stacks windows in the order in which they were drawn first: one that waits unseen would open under others.
  const [drawn, setDrawn] = useState<{ opener: Element | null } | null>(null);
  if (visible && !drawn) setDrawn({ opener: document.activeElement });
  if (!drawn) return null;

  function dismissed() {
    const { opener } = drawn ?? {};
    const lost = document.activeElement === document.body;
    // The toolkit loses the way back when a field in the window took the focus by itself.
    if (lost && opener instanceof HTMLElement) opener.focus();
    setDrawn(null);
    onDismiss?.();
  }

  return (
    <Modal
      transparent
      aria-label={label}
      visible={visible}
      animationType={animationType}
      onRequestClose={onRequestClose}
      onDismiss={dismissed}
    >
      {children}
    </Modal>
  );
}
