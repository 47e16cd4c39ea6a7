import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLargeText } from '@/foundation/settings/useA11y';
import { useCellEditing } from '@/workout-ui/set/useCellStepper';

/** Room for the buttons at the top and a toast below them, or over them. */
const BELOW_BUTTONS = 136;
const OVER_BUTTONS = 60;
/** Large text needs more: it stands above the toast's own buttons. */
const LARGE_TEXT = 56;

interface ToastFrameProps extends PropsWithChildren {
  /** Where toasts stand while nobody types. */
  bottom: number;
  /** There is no room below the buttons. */
  low: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * While somebody types, toasts stand at the top: at the bottom are the keyboard and its bar, and the
 * row that is typed in may be the lowest one.
 */
export function ToastFrame({ bottom, low, style, children }: ToastFrameProps) {
  const typing = useCellEditing();
  const { top } = useSafeAreaInsets();
  const more = useLargeText() ? LARGE_TEXT : 0;
  const height = top + (low ? OVER_BUTTONS : BELOW_BUTTONS) + more;
  return (
    <View pointerEvents="box-none" style={[styles.frame, style, typing ? { height } : { bottom }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ frame: { position: 'absolute', top: 0, left: 0, right: 0 } });
