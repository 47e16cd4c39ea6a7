import { StyleSheet, View } from 'react-native';

import type { NormTrackPlaces } from '@/body/segments/norm/normRows';
import { useTheme } from '@/foundation/theme/useTheme';

const percent = (share: number) => `${share * 100}%` as const;

/** A value on its scale, with the norm as a band. */
export function NormTrack({ from, to, dot, dotColor, vague }: NormTrackPlaces) {
  const { colors } = useTheme();
  return (
    <View style={styles.track}>
      <View style={[styles.line, { backgroundColor: colors.panelSoft }]} />
      {/* The dot stays within the line at both ends. */}
      <View style={styles.scale}>
        <View
          style={[
            styles.band,
            {
              left: percent(from),
              width: percent(to - from),
              backgroundColor: colors.controlBorder,
            },
            vague && styles.vague,
          ]}
        />
        <View
          style={[
            styles.dot,
            { left: percent(dot), backgroundColor: dotColor, borderColor: colors.panel },
          ]}
        />
      </View>
    </View>
  );
}

const DOT = 14;
const LINE = 6;

const styles = StyleSheet.create({
  track: { flex: 1, height: DOT, justifyContent: 'center' },
  line: { height: LINE, borderRadius: LINE / 2 },
  scale: { position: 'absolute', top: 0, bottom: 0, left: DOT / 2, right: DOT / 2 },
  band: { position: 'absolute', top: (DOT - LINE) / 2, height: LINE },
  vague: { opacity: 0.5 },
  dot: {
    position: 'absolute',
    width: DOT,
    height: DOT,
    marginLeft: -DOT / 2,
    borderRadius: DOT / 2,
    borderWidth: 2,
  },
});
