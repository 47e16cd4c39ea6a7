import { StyleSheet, View } from 'react-native';

import { addDays } from '@/foundation/language/days';
import { centred, face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import { daysSpoken, SHORT_WEEKDAYS } from '@/progress/streak/weekTexts';
import type { StreakWeek } from '@/training-data/weekStreak';

const CORNER = 11;

/** The seven days of a week; `today` is a weekday, Monday 0. */
export function WeekDays({ week, today }: { week: StreakWeek; today: number }) {
  return (
    <View {...readAsProps(daysSpoken(week))} accessibilityRole="image" style={styles.days}>
      {SHORT_WEEKDAYS.map((name, day) => (
        <Day
          key={name}
          name={name}
          date={addDays(week.start, day).getDate()}
          done={week.days.includes(day)}
          today={week.current && day === today}
          ahead={week.current && day > today}
        />
      ))}
    </View>
  );
}

interface DayProps {
  name: string;
  date: number;
  done: boolean;
  today: boolean;
  ahead: boolean;
}

function Day({ name, date, done, today, ahead }: DayProps) {
  const { colors } = useTheme();
  const ink = today ? { color: colors.text, fontFamily: fonts.bold } : { color: colors.muted };
  const fill = done ? colors.done : ahead ? 'transparent' : colors.panelSoft;
  return (
    <View style={styles.day}>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.5} style={[styles.name, ink]}>
        {name}
      </Text>
      <View style={[styles.ring, { borderColor: today ? colors.now : 'transparent' }]}>
        <View style={[styles.cell, { backgroundColor: fill }]}>
          {ahead && <DashedOutline color={colors.border} radius={CORNER} />}
          {done && <CheckIcon size={16} color={colors.onDone} />}
        </View>
      </View>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.5} style={[styles.date, tabular, ink]}>
        {date}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  days: { flexDirection: 'row', justifyContent: 'space-between' },
  day: { flex: 1, minWidth: 0, alignItems: 'center', gap: 4 },
  name: face('regular', 11),
  ring: { padding: 1, borderWidth: 2, borderRadius: CORNER + 3 },
  cell: { ...centred, width: 36, height: 36, borderRadius: CORNER },
  date: face('regular', 12),
});
