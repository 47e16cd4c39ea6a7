/*
 * Draws the plate glyph in fixed states, one row for each palette, and then a large glyph that a
 * button steps through its counts. With four planned everywhere, the counts of 5 and 7 show more
 * done than planned.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { PlateGlyph } from '@/workout-ui/PlateGlyph';
import { OutlineButton } from '@/workout-ui/WorkoutAtoms';

const COUNTS = [0, 1, 2, 3, 4, 5, 7];

export function SamplePlates() {
  // Stays within 0 to 6: a press at 6 gives (6 + 1) % 7 = 0.
  const [done, setDone] = useState(0);
  return (
    <>
      {(['brand', 'competition'] as const).map(palette => (
        <View key={palette} style={styles.line}>
          {COUNTS.map(count => (
            <PlateGlyph key={count} done={count} planned={4} size={32} palette={palette} />
          ))}
          <PlateGlyph done={0} planned={4} size={32} palette={palette} current />
          <PlateGlyph done={0} planned={4} size={32} palette={palette} frozen />
        </View>
      ))}
      <View style={styles.line}>
        <PlateGlyph done={done} planned={4} size={72} />
        <OutlineButton label="Ещё один" onPress={() => setDone((done + 1) % 7)} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 16 },
});
