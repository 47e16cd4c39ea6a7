import type { GestureResponderEvent } from 'react-native';

interface Place {
  x: number;
  y: number;
}

let last: Place | null = null;
let time = 0;

/** Where the window was touched last. */
export const touchPlace = (): Place | null => last;

/** When that was, in epoch milliseconds. */
export const touchTime = (): number => time;

/** For the view around everything: it sees each touch first and leaves it to its children. */
export const notesTouches = {
  onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    last = { x: nativeEvent.pageX, y: nativeEvent.pageY };
    time = Date.now();
    return false;
  },
};
