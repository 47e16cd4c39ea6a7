import { StyleSheet, View } from 'react-native';

import { useStore } from '@/foundation/store/useStore';
import { pageCover } from '@/foundation/touchPauseStore';
import { keepFocusProps } from '@/platform/fieldFocus';

/** Catches taps that were meant for something that has just closed by itself. */
export function PageTouchBlocker() {
  const { on } = useStore(pageCover, cover => cover);
  // Not collapsed: Android would leave out a view that draws nothing.
  return on && <View {...keepFocusProps} collapsable={false} style={StyleSheet.absoluteFill} />;
}
