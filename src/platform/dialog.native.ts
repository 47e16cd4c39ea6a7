import { Alert } from 'react-native';

import { type DialogRequest, dismissingButton } from './dialogQueue';

export function showDialog({ title, message, buttons }: DialogRequest): void {
  const dismissing = dismissingButton(buttons);
  Alert.alert(title, message, buttons, {
    cancelable: dismissing !== undefined,
    onDismiss: () => dismissing?.onPress?.(),
  });
}
