import { useSegments } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { pauseTouches, touchPause } from '@/foundation/touchPauseStore';
import { useStore } from '@/foundation/useStore';
import { keepsFocus } from '@/workout-ui/cell/fieldFocus';

/** Lies over the screens for a moment after each change of them, so that a double tap counts once. */
export function TouchPause() {
  const [screen] = useSegments();
  useEffect(pauseTouches, [screen]);
  const on = useStore(touchPause, pause => pause.on);
  return on && <View {...keepsFocus} style={StyleSheet.absoluteFill} />;
}
