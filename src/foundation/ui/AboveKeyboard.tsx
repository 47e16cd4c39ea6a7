import { type Ref, useRef, useState } from 'react';
import type { LayoutChangeEvent, ViewInstance, ViewProps } from 'react-native';
import { KeyboardAvoidingView } from 'react-native-keyboard-controller';

interface AboveKeyboardProps extends ViewProps {
  /** What the content leaves free at its bottom for the phone's own buttons, which the open keyboard covers. */
  spare?: number;
}

/** Ends above the open keyboard, wherever on the screen it begins. */
export function AboveKeyboard({ spare = 0, ...rest }: AboveKeyboardProps) {
  const view = useRef<ViewInstance>(null);
  const [above, setAbove] = useState(0);
  // The library knows only the place within the parent. Its own way to the place on the screen goes
  // wrong where two apps share the screen.
  function measure({ nativeEvent: { layout } }: LayoutChangeEvent) {
    view.current?.measureInWindow((_left, top) => setAbove(top - layout.y));
  }
  return (
    <KeyboardAvoidingView
      ref={view as Ref<never>} // The library's types take its view for a function.
      behavior="padding"
      keyboardVerticalOffset={above - spare}
      onLayout={measure}
      {...rest}
    />
  );
}
