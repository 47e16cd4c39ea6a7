import { Alert } from 'react-native';

import { dialogQueue, type DialogRequest, dismissingButton } from './dialogQueue';

export function showDialog(question: DialogRequest): void {
  if (question.stays) return dialogQueue.ask(question);
  const { title, message, buttons } = question;
  const dismissing = dismissingButton(question);
  Alert.alert(title, message, buttons, {
    cancelable: dismissing !== undefined,
    onDismiss: () => dismissing?.onPress?.(),
  });
}
