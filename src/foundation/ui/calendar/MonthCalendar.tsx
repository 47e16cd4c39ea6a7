import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { MONTH_NAMES, shiftMonth, startOfDay } from '@/foundation/language/days';
import { upperFirst } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { CalendarDay } from '@/foundation/ui/calendar/CalendarDay';
import { CalendarHead } from '@/foundation/ui/calendar/CalendarHead';
import { isCurrentMonth, monthCells } from '@/foundation/ui/calendar/calendarMonth';
import { MonthChooser } from '@/foundation/ui/calendar/MonthChooser';
import { Text } from '@/foundation/ui/Text';
import { useNow } from '@/foundation/useNow';

const WEEKDAYS = ['пн', 'вт', 'ср', 'чт', 'пт', 'сб', 'вс'];

interface MonthCalendarProps {
  value: Date | null | undefined;
  onChange: (day: Date) => void;
  /** A framed grid whose title opens a chooser of years and months. */
  picker?: boolean;
}

/** Picks a past day or today. */
export function MonthCalendar({ value, onChange, picker = false }: MonthCalendarProps) {
  const { colors, ink, lines, radius } = useTheme();
  const today = startOfDay(new Date(useNow(60_000)));
  const [month, setMonth] = useState(() => shiftMonth(value ?? today, 0));
  const [choosing, setChoosing] = useState(false);
  const title = `${MONTH_NAMES[month.getMonth()]} ${month.getFullYear()}`;

  return (
    <View
      style={[
        styles.calendar,
        { borderRadius: radius.lg },
        picker
          ? { borderWidth: lines.card, borderColor: colors.border }
          : { backgroundColor: colors.panelSoft },
      ]}
    >
      <CalendarHead
        title={picker ? upperFirst(title) : title}
        last={isCurrentMonth(month, today)}
        onStep={step => setMonth(shiftMonth(month, step))}
        chooser={
          picker
            ? {
                label: `${title}, выбрать месяц и год`,
                open: choosing,
                onPress: () => setChoosing(!choosing),
              }
            : null
        }
      />
      {picker && choosing ? (
        <MonthChooser
          month={month}
          today={today}
          onYear={setMonth}
          onMonth={next => {
            setMonth(next);
            setChoosing(false);
          }}
        />
      ) : (
        <View>
          <View style={styles.week} aria-hidden>
            {WEEKDAYS.map(name => (
              <Text key={name} maxFontSizeMultiplier={1.4} style={[styles.weekday, ink.faint]}>
                {picker ? upperFirst(name) : name}
              </Text>
            ))}
          </View>
          {rowsOf(monthCells(month)).map((days, row) => (
            <View key={row} style={styles.week}>
              {days.map((day, column) => (
                <CalendarDay
                  key={column}
                  day={day}
                  value={value}
                  today={today}
                  picker={picker}
                  onPress={onChange}
                />
              ))}
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

function rowsOf(cells: (Date | null)[]): (Date | null)[][] {
  return Array.from({ length: cells.length / 7 }, (_, row) => cells.slice(row * 7, row * 7 + 7));
}

const styles = StyleSheet.create({
  calendar: { padding: 8, gap: 4 },
  week: inRow,
  weekday: { flex: 1, paddingVertical: 4, ...face('bold', 12), textAlign: 'center' },
});
