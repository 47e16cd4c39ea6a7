interface AccessibilityAction {
  nativeEvent: { actionName: string };
}

interface ContextMenuRequest {
  button: number;
  defaultPrevented: boolean;
  preventDefault: () => void;
}

/** A long press for a pressable card, and the same for who cannot hold it: spread into its props. */
export function trainingCardActions(
  onLongPress: (() => void) | null | undefined,
  label = 'Действия с тренировкой',
) {
  if (!onLongPress) return {};
  return {
    delayLongPress: 450,
    onLongPress: () => onLongPress(),
    accessibilityActions: [{ name: 'longpress', label }],
    onAccessibilityAction: ({ nativeEvent }: AccessibilityAction) => {
      if (nativeEvent.actionName === 'longpress') onLongPress();
    },
    // Only for a browser's menu key: a finger that holds has opened the menu already.
    onContextMenu: (event: ContextMenuRequest) => {
      if (event.button !== 0 || event.defaultPrevented) return;
      event.preventDefault();
      onLongPress();
    },
  };
}
