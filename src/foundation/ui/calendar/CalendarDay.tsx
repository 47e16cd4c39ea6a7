import { StyleSheet, View } from 'react-native';

import { dayChipLabel, sameDay } from '@/foundation/language/dayAndTime';
import { dayAndMonth } from '@/foundation/language/days';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { fonts, offInk } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { isFutureDay } from '@/foundation/ui/calendar/calendarMonth';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface DayProps {
  day: Date | null;
  value: Date | null | undefined;
  today: Date;
  onPress: (day: Date) => void;
}

/** Future days stay in sight and cannot be pressed. */
export function PlainDay({ day, value, today, onPress }: DayProps) {
  const theme = useTheme();
  const { colors } = theme;
  if (!day) return <View style={styles.place} />;
  const future = isFutureDay(day, today);
  const selected = !!value && sameDay(day, value);
  return (
    <Pressable
      accessibilityLabel={dayChipLabel(day, today)}
      aria-selected={selected}
      aria-pressed={selected}
      disabled={future}
      onPress={() => onPress(day)}
      style={[styles.place, styles.plain]}
    >
      <View
        style={[
          styles.circle,
          styles.small,
          selected && { backgroundColor: colors.panel, borderWidth: 2, borderColor: colors.text },
        ]}
      >
        <Text
          maxFontSizeMultiplier={1.4}
          style={[
            styles.number,
            tabular,
            { color: future ? offInk(theme) : selected ? colors.text : colors.muted },
            selected && styles.strong,
          ]}
        >
          {day.getDate()}
        </Text>
      </View>
    </Pressable>
  );
}

/** Future days are not shown at all. */
export function PickerDay({ day, value, today, onPress }: DayProps) {
  const { colors } = useTheme();
  const size = useLargeText() ? 48 : 40;
  const place = [styles.place, { height: size + 4 }];
  if (!day || isFutureDay(day, today)) return <View style={place} />;
  const selected = !!value && sameDay(day, value);
  const isToday = sameDay(day, today);
  const spoken = `${dayAndMonth(day, ' ')} ${day.getFullYear()}`;
  return (
    <Pressable
      accessibilityLabel={isToday ? `${spoken}, сегодня` : spoken}
      aria-selected={selected}
      aria-pressed={selected}
      onPress={() => onPress(day)}
      style={place}
    >
      <View
        style={[
          styles.circle,
          { width: size, height: size },
          isToday && { borderWidth: 2, borderColor: colors.text },
          selected && { backgroundColor: colors.text },
        ]}
      >
        <Text
          maxFontSizeMultiplier={1.4}
          style={[
            styles.number,
            tabular,
            { color: selected ? colors.background : colors.text },
            (selected || isToday) && styles.strong,
          ]}
        >
          {day.getDate()}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  plain: { height: 44 },
  circle: { borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  small: { width: 38, height: 38 },
  number: face('semibold', 15),
  strong: { fontFamily: fonts.heavy },
});
