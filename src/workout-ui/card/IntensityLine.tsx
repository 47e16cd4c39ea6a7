import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { massText } from '@/foundation/language/units';
import { LARGE_LAYOUT_AT } from '@/foundation/settings/textScale';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { ExerciseView } from '@/records/workoutTypes';
import {
  isStrength,
  oneRmToday,
  shownIntensity,
  zoneFor,
  zoneTexts,
} from '@/training-data/workout/cardTexts';
import { IntensityPill } from '@/workout-ui/card/IntensityPill';

interface IntensityLineProps extends ReturnType<typeof shownIntensity> {
  load: string | null;
  detail: string | null;
  onPress: (() => void) | undefined;
}

/** The level of an exercise, and the load that it means or has reached. A tick seldom changes it. */
export const IntensityLine = memo(function IntensityLine({
  level,
  suggested,
  auto,
  load,
  detail,
  onPress,
}: IntensityLineProps) {
  const { ink } = useTheme();
  const stacked = useTextScale() >= LARGE_LAYOUT_AT;
  if (!level && !load) return null;
  return (
    <View style={[styles.line, stacked && styles.stacked]}>
      {level && <IntensityPill level={level} suggested={suggested} auto={auto} onPress={onPress} />}
      {load && (
        <View style={styles.load}>
          <Text style={[styles.first, tabular, ink.text]}>{load}</Text>
          {detail && <Text style={[styles.second, tabular, ink.muted]}>{detail}</Text>}
        </View>
      )}
    </View>
  );
});

/** What the level means in load; of a finished exercise the maximum that it reached. */
export function loadTexts(view: ExerciseView, finished: boolean): [string | null, string | null] {
  if (!isStrength(view)) return [null, null];
  if (finished) {
    const best = view.rows.find(row => row.isBest)?.estimatedOneRm;
    return best ? [`1ПМ ${massText(best, undefined, 0)}`, 'по лучшему подходу'] : [null, null];
  }
  const zone = zoneFor(view, shownIntensity(view).level);
  if (!zone) return [null, null];
  const { pct, kg } = zoneTexts(zone, oneRmToday(view).oneRm);
  return [pct, kg];
}

const styles = StyleSheet.create({
  line: {
    // Room for two lines, because the second one comes with the first tick.
    minHeight: 37,
    ...inRow,
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 8,
    rowGap: 6,
  },
  stacked: { flexDirection: 'column', flexWrap: 'nowrap', alignItems: 'flex-start' },
  load: { maxWidth: '100%' },
  first: face('bold', 14),
  second: face('regular', 13),
});
