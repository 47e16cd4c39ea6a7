import { StyleSheet, View } from 'react-native';

import { useStore } from '@/foundation/store/useStore';
import { touchPause } from '@/foundation/touchPauseStore';
import { touchPlace } from '@/foundation/touchPlace';
import { keepsFocus } from '@/platform/fieldFocus';

/** A second hit falls within this distance of the first; the next control lies further away. */
const REACH = 20;

/**
 * Covers the place of the last touch for a moment after what lies there has changed, so that a
 * double tap counts once. What slides up by `rise` covers the place on its whole way.
 */
export function TouchCover({ rise = 0 }: { rise?: number }) {
  const on = useStore(touchPause, pause => pause.on);
  const place = on ? touchPlace() : null;
  return (
    place && (
      <View
        {...keepsFocus}
        style={[
          styles.cover,
          { left: place.x - REACH, top: place.y - REACH - rise, height: 2 * REACH + rise },
        ]}
      />
    )
  );
}

const styles = StyleSheet.create({
  cover: { position: 'absolute', width: 2 * REACH },
});
