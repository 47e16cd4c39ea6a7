import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import type { ProgramPlace } from '@/sets/programs/programs';

interface ProgramBarProps {
  place: ProgramPlace;
  /** "hero" is for the large cards of the home screen, which are dark in both themes. */
  tone?: 'page' | 'hero';
}

/** One cell for each workout of the program: done in this lap, next, or still to come. */
export const ProgramBar = memo(function ProgramBar({ place, tone = 'page' }: ProgramBarProps) {
  const { colors } = useTheme();
  const [done, strong, quiet] =
    tone === 'hero'
      ? [colors.heroLoadReady, colors.heroText, colors.heroFigureIdle]
      : [colors.done, colors.text, colors.controlBorder];
  return (
    <View aria-hidden style={styles.bar}>
      {Array.from({ length: place.total }, (_, index) => {
        const position = index + 1;
        const look = place.donePositions.has(position)
          ? { backgroundColor: done, borderColor: done }
          : { borderColor: position === place.nextPosition ? strong : quiet };
        return <View key={position} style={[styles.cell, look]} />;
      })}
    </View>
  );
});

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 5 },
  cell: { flex: 1, height: 12, borderWidth: 2, borderRadius: 6 },
});
