import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { monthShort } from '@/foundation/language/days';
import { useLargeText } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import type { CalendarDay } from '@/plan/calendar/calendarDays';
import { type CellLook, cellLook, dayLabel } from '@/plan/calendar/month/dayLook';
import { CELL, LARGE_TEXT_CELL_HEIGHT } from '@/plan/calendar/month/gridSize';

interface DayCellProps {
  day: CalendarDay;
  /** The day has a workout with a personal record. */
  record: boolean;
  selected: boolean;
  /** It belongs to a neighbouring month. */
  outside: boolean;
  showMonth: boolean;
  onPress: (key: string) => void;
}

export const DayCell = memo(function DayCell(props: DayCellProps) {
  const { day, record, selected, outside, showMonth, onPress } = props;
  const { colors, themeName } = useTheme();
  const large = useLargeText();
  const { box, ink, mark } = madeStyles(cellLook(day, record, colors, themeName === 'dark'));
  return (
    <Pressable
      accessibilityLabel={dayLabel(day, record)}
      aria-selected={selected}
      // A pressed look would brighten a faint day of a neighbouring month, whose month opens at
      // once anyway.
      pressedLook={outside ? 'none' : 'card'}
      onPress={() => onPress(day.key)}
      style={[styles.cell, large && styles.largeCell, box, outside && styles.outside]}
    >
      {showMonth && !large && (
        <Text allowFontScaling={false} style={[ink, styles.month]}>
          {monthShort(day.date)}
        </Text>
      )}
      <Text maxFontSizeMultiplier={1.5} style={[day.today ? styles.today : styles.number, ink]}>
        {day.date.getDate()}
      </Text>
      {day.today && <View style={[large ? styles.bar : styles.dot, mark]} />}
      {record && <RecordFrame />}
      {selected && (
        <View style={[styles.ring, large && styles.largeRing, { borderColor: colors.text }]} />
      )}
    </Pressable>
  );
});

const made = new Map<string, ReturnType<typeof makeStyles>>();

/** Styles are kept by look: there are few looks, and making styles slows the turning of a month. */
function madeStyles(look: CellLook) {
  const key = Object.values(look).join();
  const known = made.get(key) ?? makeStyles(look);
  made.set(key, known);
  return known;
}

const makeStyles = ({ bg, border, dashed, fg, font }: CellLook) =>
  StyleSheet.create({
    box: { backgroundColor: bg, borderColor: border, borderStyle: dashed ? 'dashed' : 'solid' },
    ink: { color: fg, fontFamily: font, fontVariant: ['tabular-nums'] },
    mark: { backgroundColor: fg },
  });

function RecordFrame() {
  const { colors } = useTheme();
  return (
    <View style={[styles.frame, { borderColor: colors.onRecord }]}>
      <View style={[styles.gold, { borderColor: colors.record }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  outside: { opacity: 0.45 },
  cell: { ...centred, flex: 1, minWidth: 0, height: CELL, borderWidth: 1.5, borderRadius: 12 },
  largeCell: { height: LARGE_TEXT_CELL_HEIGHT, borderWidth: 3 },
  month: face('bold', 9, 10),
  number: face('semibold', 13),
  today: face('heavy', 15),
  dot: { width: 5, height: 5, borderRadius: 2.5 },
  bar: { width: 20, height: 4, borderRadius: 2 },
  frame: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    borderWidth: 1,
    borderRadius: 10,
    pointerEvents: 'none',
  },
  gold: { flex: 1, borderWidth: 1.5, borderRadius: 9 },
  ring: {
    position: 'absolute',
    top: -5,
    right: -5,
    bottom: -5,
    left: -5,
    borderWidth: 2,
    borderRadius: 15.5,
    pointerEvents: 'none',
  },
  largeRing: { top: -7, right: -7, bottom: -7, left: -7, borderWidth: 3, borderRadius: 17 },
});
