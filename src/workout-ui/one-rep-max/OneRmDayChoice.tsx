import { StyleSheet, View } from 'react-native';

import { dateOf } from '@/foundation/language/days';
import { useTouchSize } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chip } from '@/foundation/ui/Chip';
import { Text } from '@/foundation/ui/Text';
import type { DayChoice } from '@/workout-ui/one-rep-max/useOneRmForm';

interface OneRmDaysProps {
  form: { day: DayChoice; picked: Date | null; change: (part: { day: DayChoice }) => void };
}

/** The day on which a maximum was lifted. */
export function OneRmDayChoice({ form }: OneRmDaysProps) {
  const { ink } = useTheme();
  const minHeight = useTouchSize(46);
  const other = form.day === 'other' && form.picked ? dateOf(form.picked) : 'Другая дата…';
  const labels: readonly (readonly [DayChoice, string])[] = [
    ['today', 'Сегодня'],
    ['yesterday', 'Вчера'],
    ['other', other],
  ];
  return (
    <View style={styles.days}>
      <Text style={[styles.title, ink.muted]}>Когда</Text>
      <View accessibilityRole="radiogroup" accessibilityLabel="Когда" style={styles.chips}>
        {labels.map(([day, label]) => (
          <Chip
            key={day}
            ticked
            label={label}
            on={form.day === day}
            minHeight={minHeight}
            onPress={() => form.change({ day })}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  days: { gap: 6 },
  title: face('semibold', 13),
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
