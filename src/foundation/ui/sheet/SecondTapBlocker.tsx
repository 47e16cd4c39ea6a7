import { StyleSheet, View } from 'react-native';

import { useStore } from '@/foundation/store/useStore';
import { blockedTouchPlace } from '@/foundation/touchPauseStore';
import { keepFocusProps } from '@/platform/fieldFocus';

/** A second hit falls within this distance of the first; the next control lies further away. */
const REACH = 20;
const OUT_OF_SIGHT = { x: -REACH, y: 0 };

/**
 * Covers the place of the last touch for a moment after what lies there has changed, so that a
 * double tap counts once. What slides up by `rise` covers the place on its whole way.
 */
export function SecondTapBlocker({ rise = 0 }: { rise?: number }) {
  const { x, y } = useStore(blockedTouchPlace, pause => pause.place) ?? OUT_OF_SIGHT;
  // Always there and only moved: a new element would make the browser lay out the page again with every tick.
  const place = { transform: [{ translateX: x }, { translateY: y - rise }] };
  return <View {...keepFocusProps} style={[styles.cover, { height: 2 * REACH + rise }, place]} />;
}

const styles = StyleSheet.create({
  cover: { position: 'absolute', top: -REACH, left: -REACH, width: 2 * REACH },
});
