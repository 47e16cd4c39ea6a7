import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { MonthCalendar } from '@/body/MonthCalendar';
import { addDays, dayChipLabel, sameDay } from '@/engine/pastWorkout';
import { startOfDay } from '@/foundation/days';
import { fonts } from '@/foundation/palettes';
import { Text } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';
import { tabular, useNow } from '@/workout-ui/useWorkoutStyles';

interface DayChipsProps {
  value: Date;
  /** Gets a local midnight. */
  onChange: (day: Date) => void;
  includeToday?: boolean;
}

/** One of the last days, or any past day from a calendar. */
export function DayChips({ value, onChange, includeToday = false }: DayChipsProps) {
  const [calendar, setCalendar] = useState(false);
  const today = startOfDay(new Date(useNow(60_000)));
  const recent = [0, 1, 2, 3].slice(includeToday ? 0 : 1).map(ago => addDays(today, -ago));
  const other = !calendar && !recent.some(day => sameDay(day, value));

  function choose(day: Date) {
    setCalendar(false);
    onChange(day);
  }

  return (
    <View style={styles.days}>
      <View style={styles.chips}>
        {recent.map(day => (
          <Chip
            key={day.getTime()}
            label={dayChipLabel(day, today)}
            selected={!calendar && sameDay(day, value)}
            onPress={() => choose(day)}
          />
        ))}
        {other && (
          <Chip selected label={dayChipLabel(value, today)} onPress={() => setCalendar(true)} />
        )}
        <Chip label="Другая дата…" selected={calendar} onPress={() => setCalendar(!calendar)} />
      </View>
      {calendar && <MonthCalendar value={value} onChange={choose} />}
    </View>
  );
}

interface ChipProps {
  label: string;
  selected: boolean;
  onPress: () => void;
}

function Chip({ label, selected, onPress }: ChipProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-selected={selected}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        selected
          ? { backgroundColor: colors.panelSoft, borderColor: colors.text }
          : { borderColor: colors.controlBorder },
        pressed && styles.pressed,
      ]}
    >
      <Text
        numberOfLines={1}
        style={[styles.label, tabular, { color: selected ? colors.text : colors.muted }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  days: { gap: 12 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 36,
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: 999,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { fontFamily: fonts.bold, fontSize: 14, lineHeight: 20 },
  pressed: { opacity: 0.7 },
});
