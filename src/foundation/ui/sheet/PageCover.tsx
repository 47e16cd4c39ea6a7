import { StyleSheet, View } from 'react-native';

import { useStore } from '@/foundation/store/useStore';
import { pageCover } from '@/foundation/touchPauseStore';
import { keepsFocus } from '@/platform/fieldFocus';

/** Takes the taps that were meant for what has just gone from there by itself. */
export function PageCover() {
  const { on } = useStore(pageCover, cover => cover);
  // Android leaves out a view that draws nothing, and with it what it is there for.
  return on && <View {...keepsFocus} collapsable={false} style={StyleSheet.absoluteFill} />;
}
