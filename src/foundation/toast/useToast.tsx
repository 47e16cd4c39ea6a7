import { type ReactElement, type Ref, useMemo, useState } from 'react';
import type { ViewInstance } from 'react-native';

import { messageOf } from '@/foundation/store/failures';
import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import { Toast } from '@/foundation/toast/Toast';
import {
  isUndoLabel,
  type ShownToast,
  takeToast,
  type ToastRequest,
  type ToastSlot,
} from '@/foundation/toast/toastSlot';
import { announce } from '@/platform/accessibility';

export interface ToastHandle {
  show: (request: ToastRequest) => void;
  /** Ends the toast without any of its callbacks. */
  hide: () => void;
  /** Whether there is a toast at this moment; the caller isn't drawn again when that changes. */
  readonly visible: boolean;
  /** Stands last in the screen, over its content. */
  element: ReactElement;
}

interface ToastOptions {
  bottom?: number;
  /** Gets the view of each toast, for a screen that makes room for it. */
  place?: Ref<ViewInstance>;
}

/** A toast slot of the calling screen. */
export function useToast({ bottom = 16, place }: ToastOptions = {}): ToastHandle {
  const [toasts] = useState(createToasts);
  return useMemo(
    () => ({
      show: toasts.show,
      hide: toasts.hide,
      get visible() {
        return toasts.slot.current !== null;
      },
      element: <ToastPlace toasts={toasts} bottom={bottom} place={place} />,
    }),
    [toasts, bottom, place],
  );
}

/**
 * A toast is in one of four states:
 * - offered: its time runs, and with it the chance to press its button;
 * - running: the button was pressed, and the answer is awaited, in sight or not;
 * - failed: it says why, and stays until it is pressed again or closed;
 * - behind: failed too, but a newer one covers it, after which it comes back.
 */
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
  const behind: ShownToast[] = [];

  const show = (request: ToastRequest) => {
    const replaced = slot.current;
    lastKey += 1;
    slot.current = { ...request, key: lastKey };
    if (replaced?.action === 'failed') behind.push(replaced);
    else if (!replaced?.action) replaced?.onExpire?.();
  };
  const showNext = () => {
    slot.current ??= behind.pop() ?? null;
  };
  const hide = () => {
    if (slot.current) slot.current = null;
    showNext();
  };

  const end = (key: number, expire: boolean) => {
    const toast = takeToast(slot, key);
    if (toast && !expire) act(toast);
    // Closed while its action runs, it only waits out of sight for the answer.
    else if (toast?.action !== 'running') toast?.onExpire?.();
    showNext();
  };

  function act(toast: ShownToast) {
    const done = toast.onAction?.();
    if (!done) {
      tellUndone(toast);
      return;
    }
    slot.current ??= { ...toast, action: 'running' };
    done.then(
      () => {
        takeToast(slot, toast.key);
        showNext();
        tellUndone(toast);
      },
      (failure: unknown) => {
        takeToast(slot, toast.key);
        behind.push({ ...toast, message: messageOf(failure), action: 'failed' });
        showNext();
      },
    );
  }

  /** Said only, because everybody else sees it come back. A newer toast has its own words. */
  function tellUndone({ key, actionLabel }: ShownToast) {
    if (isUndoLabel(actionLabel) && key === lastKey) announce('Отменено');
  }
  return { store, slot, show, hide, end };
}

interface ToastPlaceProps extends ToastOptions {
  toasts: ReturnType<typeof createToasts>;
  bottom: number;
}

function ToastPlace({ toasts, ...where }: ToastPlaceProps) {
  const toast = useStore(toasts.store, state => state.toast);
  return toast && <Toast key={toast.key} toast={toast} {...where} onDismiss={toasts.end} />;
}
