/*
 * Builds a barbell lying on its side from plain views. The rod fills the free width on the left;
 * the loaded end keeps its own width, with one plate for each entry of `plates`, in the order
 * given. The widths arrive ready scaled, so nothing is measured here, and an empty list leaves a
 * bare sleeve, collar and cap.
 */
import { StyleSheet, View } from 'react-native';

import { inRow } from '@/foundation/theme/face';
import { darkColors } from '@/foundation/theme/palettes';

interface HeroBarbellProps {
  /** Widths, from `heroPlates`. */
  plates: readonly number[];
  /**
   * Read out in place of the drawing, since the whole barbell is one accessible image.
   */
  accessibilityLabel: string;
}

/** The streak as a loaded barbell; it lies on a card that is dark in both themes. */
export function HeroBarbell({ plates, accessibilityLabel }: HeroBarbellProps) {
  // The sleeve comes first because later siblings paint over it. The index can serve as key:
  // plates hold no state and their widths often repeat.
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={accessibilityLabel}
      style={styles.barbell}
    >
      <View style={styles.rod} />
      <View style={styles.loaded}>
        <View style={styles.sleeve} />
        <View style={styles.collar} />
        <View style={styles.plates}>
          {plates.map((width, index) => (
            <View key={index} style={[styles.plate, { width }]} />
          ))}
        </View>
        <View style={styles.cap}>
          <View style={styles.pin} />
        </View>
      </View>
    </View>
  );
}

/**
 * The gap of 2 between plates matches the 2 that `heroPlates` sets aside for each plate. Twenty
 * plates of 9.5 take 190, and their 19 gaps take 38, which fits its room of 230.
 */
const styles = StyleSheet.create({
  barbell: { ...inRow, height: 76, marginLeft: -16 },
  rod: { flex: 1, minWidth: 24, height: 6, backgroundColor: '#7383b6' },
  loaded: { ...inRow, flexShrink: 0, paddingRight: 26 },
  sleeve: {
    position: 'absolute',
    left: 4,
    right: 0,
    height: 12,
    backgroundColor: '#9aa9d4',
    borderTopLeftRadius: 2,
    borderBottomLeftRadius: 2,
    borderTopRightRadius: 5,
    borderBottomRightRadius: 5,
  },
  collar: { width: 10, height: 26, borderRadius: 2, backgroundColor: '#d3dcf2' },
  plates: { marginLeft: 2, flexDirection: 'row', gap: 2 },
  plate: {
    height: 64,
    borderRadius: 3,
    borderLeftWidth: 1.5,
    borderRightWidth: 1.5,
    borderLeftColor: 'rgba(255, 255, 255, 0.3)',
    borderRightColor: 'rgba(0, 0, 0, 0.2)',
    backgroundColor: darkColors.done,
  },
  cap: { width: 9, height: 22, marginLeft: 2, borderRadius: 2, backgroundColor: '#e6ecf8' },
  pin: {
    position: 'absolute',
    top: -7,
    left: 3,
    width: 3,
    height: 9,
    borderRadius: 1.5,
    backgroundColor: '#e6ecf8',
  },
});
