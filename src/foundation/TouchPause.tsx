import { useSegments } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { pauseTouches, touchPause } from '@/foundation/touchPauseStore';
import { useStore } from '@/foundation/useStore';

/** Lies over the screens while a new one comes up, so that a double tap presses nothing on it. */
export function TouchPause() {
  const [screen] = useSegments();
  useEffect(pauseTouches, [screen]);
  return useStore(touchPause, ({ on }) => on) && <View style={StyleSheet.absoluteFill} />;
}
