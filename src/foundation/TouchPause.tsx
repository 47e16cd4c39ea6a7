import { usePathname } from 'expo-router';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { pauseTouches } from '@/foundation/touchPauseStore';
import { notesTouches } from '@/foundation/touchPlace';
import { TouchCover } from '@/foundation/ui/sheet/TouchCover';

/** On a screen that has just opened, a double tap counts once. */
export function TouchPause({ children }: { children: ReactNode }) {
  const address = usePathname();
  useEffect(pauseTouches, [address]);
  return (
    <View style={styles.screens} {...notesTouches}>
      {children}
      <TouchCover />
    </View>
  );
}

const styles = StyleSheet.create({ screens: { flex: 1 } });
