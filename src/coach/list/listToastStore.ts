import { createStore } from '@/foundation/store/store';
import type { ToastRequest } from '@/foundation/toast/toastSlot';

/** What the coach's list has still to tell of something that was done on another screen. */
export const listToast = createStore<{ request: ToastRequest | null }>({ request: null });

export const tellList = (request: ToastRequest): void => listToast.set({ request });
