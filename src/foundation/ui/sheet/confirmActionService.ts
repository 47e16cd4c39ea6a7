import { showDialog } from '@/platform/dialog';

/** Asks before something that cannot be taken back. */
export function confirmAction(
  title: string,
  action: string,
  onConfirm: () => void,
  message?: string,
): void {
  showDialog({
    title,
    message,
    buttons: [
      { text: 'Отмена', style: 'cancel' },
      { text: action, style: 'destructive', onPress: onConfirm },
    ],
  });
}
