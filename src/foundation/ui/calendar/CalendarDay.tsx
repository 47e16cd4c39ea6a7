import { StyleSheet, View } from 'react-native';

import { dayChipLabel, sameDay } from '@/foundation/language/dayAndTime';
import { dayAndMonth } from '@/foundation/language/days';
import { useLargeText } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { fonts, inactiveColor } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { isFutureDay } from '@/foundation/ui/calendar/calendarMonth';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface CalendarDayProps {
  day: Date | null;
  value: Date | null | undefined;
  today: Date;
  /** Future days are not shown at all; elsewhere they stay in sight and can't be pressed. */
  picker: boolean;
  onPress: (day: Date) => void;
}

export function CalendarDay({ day, value, today, picker, onPress }: CalendarDayProps) {
  const theme = useTheme();
  const { colors } = theme;
  const pickerSize = useLargeText() ? 48 : 40;
  const size = picker ? pickerSize : 38;
  const place = [styles.place, { height: picker ? size + 4 : 44 }];
  const future = !!day && isFutureDay(day, today);
  if (!day || (picker && future)) return <View style={place} />;

  const selected = !!value && sameDay(day, value);
  const isToday = picker && sameDay(day, today);
  const ring = { borderWidth: 2, borderColor: colors.text };
  const spoken = picker ? spokenDay(day, isToday) : dayChipLabel(day, today);
  const [fill, idle, onFill] = picker
    ? [colors.text, colors.text, colors.background]
    : [colors.panel, colors.muted, colors.text];
  return (
    <Pressable
      accessibilityLabel={spoken}
      aria-selected={selected}
      disabled={future}
      onPress={() => onPress(day)}
      style={place}
    >
      <View
        style={[
          styles.circle,
          { width: size, height: size },
          (picker ? isToday : selected) && ring,
          selected && { backgroundColor: fill },
        ]}
      >
        <Text
          maxFontSizeMultiplier={1.4}
          style={[
            styles.number,
            tabular,
            { color: future ? inactiveColor(theme) : selected ? onFill : idle },
            (selected || isToday) && styles.strong,
          ]}
        >
          {day.getDate()}
        </Text>
      </View>
    </Pressable>
  );
}

const spokenDay = (day: Date, isToday: boolean) =>
  `${dayAndMonth(day, ' ')} ${day.getFullYear()}${isToday ? ', сегодня' : ''}`;

const styles = StyleSheet.create({
  place: { ...centred, flex: 1 },
  circle: { ...centred, borderRadius: 24 },
  number: face('semibold', 15),
  strong: { fontFamily: fonts.heavy },
});
