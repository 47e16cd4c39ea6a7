import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { inRow } from '@/foundation/theme/face';
import { INTENSITY_LEVELS } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { GroupTitle } from '@/foundation/ui/Group';
import { Text } from '@/foundation/ui/Text';
import { useSurface, useWorkoutStyles, tabular } from '@/foundation/ui/useWorkoutStyles';
import { useNow } from '@/foundation/useNow';
import { IntensityGlyph } from '@/workout-ui/IntensityGlyph';
import { CheckButton } from '@/workout-ui/set/CheckButton';
import { SetRing } from '@/workout-ui/set/SetRing';
import { TimerIcon } from '@/workout-ui/TimerIcon';

export function KitWorkout() {
  const { colors, radius } = useTheme();
  const text = useWorkoutStyles();
  const surface = useSurface();
  const now = useNow();
  const [done, setDone] = useState(false);
  return (
    <>
      <GroupTitle heading>Тренировка</GroupTitle>
      <View style={[surface, styles.card, { borderRadius: radius.xl }]}>
        <View style={styles.line}>
          <SetRing index={0} warmup done />
          <SetRing index={0} done progress={1} />
          <SetRing index={1} done record progress={1} />
          <SetRing index={2} active progress={0.4} />
          <SetRing index={3} />
          <SetRing index={11} size={44} />
        </View>
        <View style={styles.line}>
          <CheckButton done={done} active onPress={() => setDone(!done)} />
          <CheckButton done={false} onPress={() => undefined} />
          <CheckButton done size={52} onPress={() => undefined} />
        </View>
        <View style={styles.line}>
          <IntensityGlyph />
          {INTENSITY_LEVELS.map(level => (
            <IntensityGlyph key={level} level={level} />
          ))}
          {INTENSITY_LEVELS.map(level => (
            <IntensityGlyph key={level} level={level} size={16} />
          ))}
          <TimerIcon color={colors.muted} size={22} />
          <TimerIcon color={colors.muted} size={22} off />
          <Text style={[text.h3, tabular]}>{new Date(now).toLocaleTimeString('ru')}</Text>
        </View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, gap: 16 },
  line: { ...inRow, flexWrap: 'wrap', gap: 12 },
});
