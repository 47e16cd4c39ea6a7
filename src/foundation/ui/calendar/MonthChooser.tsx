import { StyleSheet, View } from 'react-native';

import { MONTH_NAMES } from '@/foundation/language/days';
import { useLargeText, useTouchSize } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { isFutureMonth, monthIn, pickerYears } from '@/foundation/ui/calendar/calendarMonth';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface MonthChooserProps {
  month: Date;
  today: Date;
  onYear: (month: Date) => void;
  onMonth: (month: Date) => void;
}

export function MonthChooser({ month, today, onYear, onMonth }: MonthChooserProps) {
  const year = month.getFullYear();
  return (
    <View style={styles.groups}>
      <View style={styles.group}>
        {pickerYears(year, today).map(option => (
          <Pill
            key={option}
            text={String(option)}
            label={`${option} год`}
            selected={option === year}
            onPress={() => onYear(monthIn(option, month.getMonth(), today))}
          />
        ))}
      </View>
      <View style={styles.group}>
        {MONTH_NAMES.map((name, index) => (
          <Pill
            key={name}
            text={name.slice(0, 3)}
            label={name}
            selected={index === month.getMonth()}
            disabled={isFutureMonth(year, index, today)}
            onPress={() => onMonth(new Date(year, index, 1))}
          />
        ))}
      </View>
    </View>
  );
}

interface PillProps {
  text: string;
  label: string;
  selected: boolean;
  disabled?: boolean;
  onPress: () => void;
}

function Pill({ text, label, selected, disabled = false, onPress }: PillProps) {
  const { colors, radius } = useTheme();
  const minHeight = useTouchSize(44);
  const ink = disabled ? colors.faint : selected ? colors.background : colors.text;
  return (
    <View style={useLargeText() ? styles.third : styles.quarter}>
      <Pressable
        accessibilityLabel={label}
        aria-selected={selected}
        disabled={disabled}
        onPress={onPress}
        style={[
          styles.pill,
          { minHeight, borderRadius: radius.pill },
          selected && { backgroundColor: colors.text },
          disabled && styles.disabled,
        ]}
      >
        <Text style={[styles.text, tabular, { color: ink }]}>{text}</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  groups: { gap: 12, paddingTop: 4 },
  group: { flexDirection: 'row', flexWrap: 'wrap' },
  quarter: { width: '25%', padding: 2 },
  third: { width: '33.33%', padding: 2 },
  pill: centred,
  text: face('bold', 15),
  disabled: { opacity: 0.5 },
});
