/*
 * Lets the user choose the day of an entry with two chips, one for today and one that opens a
 * calendar. The chosen date belongs to the parent; only whether the calendar is open is kept here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { dateLong, dayKey, parseDay } from '@/foundation/language/days';
import { useTextScale, useTouchSize } from '@/foundation/settings/useA11y';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';
import { Chip } from '@/foundation/ui/Chip';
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
  // The basis grows with the text, 118 at scale 1 and 236 at scale 2, so that in the wrapping row
  // the chips move under each other instead of squeezing their words.
  const enoughForWords = { flexBasis: 118 * useTextScale() };
  const look = {
    role: 'button',
    minHeight: useTouchSize(),
    style: [styles.day, enoughForWords],
  } as const;
  // Both ways of choosing end here, so pressing the chip for today also closes an open calendar.
  const choose = (next: string) => {
    setOpen(false);
    onChange(next);
  };
  return (
    <>
      <View style={styles.row}>
        <Chip {...look} ticked label="Сегодня" on={isToday} onPress={() => choose(today)} />
        <Chip
          {...look}
          label={isToday ? 'Другая дата' : dateLong(date)}
          on={!isToday}
          onPress={() => {
            hideKeyboard();
            // A second press closes the calendar without changing the date.
            setOpen(!open);
          }}
        />
      </View>
      {open && (
        <MonthCalendar picker value={parseDay(date)} onChange={day => choose(dayKey(day))} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  day: { flexGrow: 1 },
});
