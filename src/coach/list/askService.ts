import { confirmAction } from '@/foundation/ui/sheet/confirmActionService';

/** Asks before a diary, a coach or a link is given up. */
export function ask(title: string, text: string, actionLabel: string, onPress: () => void): void {
  confirmAction(title, actionLabel, onPress, text);
}
