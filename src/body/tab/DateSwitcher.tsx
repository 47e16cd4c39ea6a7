import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { dateLong, dateShort } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { IconButton } from '@/foundation/ui/IconButton';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Text } from '@/foundation/ui/Text';
import type { Measurement } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface DateSwitcherProps {
  measurements: readonly Measurement[];
  selectedIndex: number;
  compareTo: Measurement | null;
}

/** Steps through the analyser's measurements; the whole page follows. */
export const DateSwitcher = memo(function DateSwitcher({
  measurements,
  selectedIndex,
  compareTo,
}: DateSwitcherProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const selectMeasurement = useVandelorix(session => session.selectMeasurement);
  const selected = measurements[selectedIndex];
  if (!selected) return null;

  const last = measurements.length - 1;
  const isFirst = selectedIndex === 0;
  const isLast = selectedIndex === last;
  const show = (index: number) => {
    const next = measurements[Math.max(0, Math.min(last, index))];
    if (next && next !== selected) void selectMeasurement(next.id);
  };
  const note = compareTo
    ? `к${NBSP}${dateShort(compareTo.measured_on)}`
    : isFirst
      ? 'первый замер'
      : '';
  const spokenNote = isFirst
    ? ', первый замер'
    : compareTo
      ? `, сравнение с ${dateLong(compareTo.measured_on)}`
      : '';

  return (
    <View role="group" accessibilityLabel="Замер" style={styles.row}>
      <IconButton
        label="Предыдущий замер"
        icon={Back}
        color={isFirst ? colors.border : colors.text}
        disabled={isFirst}
        onPress={() => show(selectedIndex - 1)}
      />
      <View
        accessible
        accessibilityLabel={`Замер ${dateLong(selected.measured_on)}${spokenNote}`}
        style={styles.day}
      >
        <Text style={[styles.date, { color: colors.text }]}>{dateShort(selected.measured_on)}</Text>
        {note !== '' && <Text style={text.small}>{note}</Text>}
      </View>
      <IconButton
        label="Следующий замер"
        icon={Forward}
        color={isLast ? colors.border : colors.text}
        disabled={isLast}
        onPress={() => show(selectedIndex + 1)}
      />
      <View style={styles.end}>
        {isLast ? (
          <Text style={text.small}>последний</Text>
        ) : (
          <Button label="К последнему" kind="quiet" size="small" onPress={() => show(last)} />
        )}
      </View>
    </View>
  );
});

const Back = ({ color }: { color: string }) => <Chevron left size={22} color={color} />;
const Forward = ({ color }: { color: string }) => <Chevron size={22} color={color} />;

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 4 },
  day: { minWidth: 84, alignItems: 'center' },
  date: face('heavy', 16),
  end: { flex: 1, alignItems: 'flex-end' },
});
