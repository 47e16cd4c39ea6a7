import { useEffect, useRef, useState } from 'react';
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
  useEscape(visible, onRequestClose);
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
      onDismiss={dismissed}
    >
      {children}
    </Modal>
  );
}

/** The topmost comes last. */
const openWindows: object[] = [];

/** The toolkit's own answer to Escape is deaf until the window has come to rest. */
function useEscape(visible: boolean, onRequestClose: () => void) {
  const latest = useRef(onRequestClose);
  useEffect(() => void (latest.current = onRequestClose));

  useEffect(() => {
    if (!visible) return;
    const own = {};
    const answer = ({ key, repeat, isComposing }: KeyboardEvent) => {
      const meant = key === 'Escape' && !repeat && !isComposing;
      if (meant && openWindows.at(-1) === own) latest.current();
    };
    openWindows.push(own);
    // Text fields keep their keys to themselves, so it listens before them.
    document.addEventListener('keydown', answer, true);
    return () => {
      openWindows.splice(openWindows.indexOf(own), 1);
      document.removeEventListener('keydown', answer, true);
    };
  }, [visible]);
}
