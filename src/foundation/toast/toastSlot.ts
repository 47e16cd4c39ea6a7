export const TOAST_MS = 5000;

const SWIPE_AWAY_DISTANCE = 44;
const SWIPE_SLANT = 1.5;

export interface ToastRequest {
  message: string;
  actionLabel?: string;
  /**
   * Called when the user takes back what the toast tells of. Where that needs the server it gives a promise: the toast
   * keeps its button until it is fulfilled, and tells why it was rejected.
   */
  onAction?: () => void | Promise<unknown>;
  /** The toast ended in any other way that the user can see. */
  onExpire?: () => void;
  duration?: number;
}

export interface ShownToast extends ToastRequest {
  key: number;
  /** Its action is under way, or has failed and can be tried again: then no time takes it away. */
  action?: 'running' | 'failed';
}

/** Whether the button with this label takes back what its toast tells of. */
export const isUndoLabel = (label?: string): boolean => label === 'Вернуть' || label === 'Отменить';

/** Holds one toast at a time. */
export interface ToastSlot {
  current: ShownToast | null;
}

/** Clears the slot if this toast is still in it: whoever ends a toast first wins. */
export function takeToast(slot: ToastSlot, key: number): ShownToast | null {
  const toast = slot.current;
  if (toast?.key !== key) return null;
  slot.current = null;
  return toast;
}

/** Where a released swipe goes: 0 is back to its place. */
export function toastSwipeExit(dx: number, dy: number, exitDistance: number): number {
  const across = Math.abs(dx);
  if (across < SWIPE_AWAY_DISTANCE || across <= SWIPE_SLANT * Math.abs(dy)) return 0;
  return Math.sign(dx) * Math.max(across, exitDistance);
}
