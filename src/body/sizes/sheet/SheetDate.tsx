import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { dateLong, dayKey, parseDay } from '@/foundation/language/days';
import { Button } from '@/foundation/ui/Button';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';
import { useToday } from '@/foundation/useToday';
import { hideKeyboard } from '@/platform/keyboard';

interface SheetDateProps {
  date: string;
  onChange: (date: string) => void;
}

/** Today, or a day from the calendar. */
export function SheetDate({ date, onChange }: SheetDateProps) {
  const [open, setOpen] = useState(false);
  const today = useToday();
  const isToday = date === today;
  const choose = (next: string) => {
    setOpen(false);
    onChange(next);
  };
  return (
    <>
      <View style={styles.row}>
        <Button
          label={isToday ? '✓ Сегодня' : 'Сегодня'}
          kind={isToday ? 'soft' : 'outlined'}
          size="small"
          onPress={() => choose(today)}
          style={styles.day}
        />
        <Button
          label={isToday ? 'Другая дата' : dateLong(date)}
          kind={isToday ? 'outlined' : 'soft'}
          size="small"
          onPress={() => {
            hideKeyboard();
            setOpen(!open);
          }}
          style={styles.day}
        />
      </View>
      {open && (
        <MonthCalendar picker value={parseDay(date)} onChange={day => choose(dayKey(day))} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  day: { flex: 1 },
});
