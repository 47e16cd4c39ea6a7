import { type ReactElement, useMemo, useState } from 'react';

import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import { Toast } from '@/foundation/toast/Toast';
import {
  type ShownToast,
  takeToast,
  type ToastRequest,
  type ToastSlot,
} from '@/foundation/toast/toastSlot';

export interface ToastHandle {
  show: (request: ToastRequest) => void;
  /** Ends the toast without any of its callbacks. */
  hide: () => void;
  /** Whether there is a toast at this moment; the caller isn't drawn again when that changes. */
  readonly visible: boolean;
  /** Stands last in the screen, over its content. */
  element: ReactElement;
}

/** A toast slot of the calling screen. */
export function useToast({ bottom = 16 }: { bottom?: number } = {}): ToastHandle {
  const [toasts] = useState(createToasts);
  return useMemo(
    () => ({
      show: toasts.show,
      hide: toasts.hide,
      get visible() {
        return toasts.slot.current !== null;
      },
      element: <ToastPlace toasts={toasts} bottom={bottom} />,
    }),
    [toasts, bottom],
  );
}

function createToasts() {
  const store = createStore<{ toast: ShownToast | null }>({ toast: null });
  const slot: ToastSlot = {
    get current() {
      return store.get().toast;
    },
    set current(toast) {
      store.set({ toast });
    },
  };
  let lastKey = 0;

  const show = (request: ToastRequest) => {
    const replaced = slot.current;
    lastKey += 1;
    slot.current = { ...request, key: lastKey };
    replaced?.onExpire?.();
  };
  const hide = () => {
    if (slot.current) slot.current = null;
  };
  const end = (key: number, expire: boolean) => {
    const toast = takeToast(slot, key);
    if (expire) toast?.onExpire?.();
    else toast?.onAction?.();
  };
  return { store, slot, show, hide, end };
}

interface ToastPlaceProps {
  toasts: ReturnType<typeof createToasts>;
  bottom: number;
}

function ToastPlace({ toasts, bottom }: ToastPlaceProps) {
  const toast = useStore(toasts.store, state => state.toast);
  return toast && <Toast key={toast.key} toast={toast} bottom={bottom} onDismiss={toasts.end} />;
}
