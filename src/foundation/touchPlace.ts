import type { GestureResponderEvent } from 'react-native';

interface Place {
  x: number;
  y: number;
}

let last: Place | null = null;

/** Where the window was touched last. */
export const touchPlace = (): Place | null => last;

/** For the view around everything: it sees each touch first and leaves it to its children. */
export const notesTouches = {
  onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    last = { x: nativeEvent.pageX, y: nativeEvent.pageY };
    return false;
  },
};
