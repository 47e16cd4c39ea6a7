import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { dayChipLabel, sameDay } from '@/foundation/language/dayAndTime';
import { addDays, startOfDay } from '@/foundation/language/days';
import { useTheme } from '@/foundation/theme/useTheme';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';
import { Chip } from '@/foundation/ui/Chip';
import { useNow } from '@/foundation/useNow';

interface DayChipsProps {
  value: Date;
  /** Gets a local midnight. */
  onChange: (day: Date) => void;
  includeToday?: boolean;
}

/** One of the last days, or any past day from a calendar. */
export function DayChips({ value, onChange, includeToday = false }: DayChipsProps) {
  const [calendar, setCalendar] = useState(false);
  const look = { role: 'button', outline: useTheme().colors.controlBorder } as const;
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
            {...look}
            key={day.getTime()}
            label={dayChipLabel(day, today)}
            on={!calendar && sameDay(day, value)}
            onPress={() => choose(day)}
          />
        ))}
        {other && (
          <Chip {...look} on label={dayChipLabel(value, today)} onPress={() => setCalendar(true)} />
        )}
        <Chip {...look} label="Другая дата…" on={calendar} onPress={() => setCalendar(!calendar)} />
      </View>
      {calendar && <MonthCalendar value={value} onChange={choose} />}
    </View>
  );
}

const styles = StyleSheet.create({
  days: { gap: 12 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
