import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { MeasurementStep } from '@/body/MeasurementStep';
import { dateLong, dateShort } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { readAs } from '@/platform/accessibility';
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

  const last = measurements.at(-1);
  const isFirst = selectedIndex === 0;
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
      <MeasurementStep back to={measurements[selectedIndex - 1]} />
      <View {...readAs(`Замер ${dateLong(selected.measured_on)}${spokenNote}`)} style={styles.day}>
        <Text style={[styles.date, { color: colors.text }]}>{dateShort(selected.measured_on)}</Text>
        {note !== '' && <Text style={text.small}>{note}</Text>}
      </View>
      <MeasurementStep to={measurements[selectedIndex + 1]} />
      <View style={styles.end}>
        {!last || last === selected ? (
          <Text style={text.small}>последний</Text>
        ) : (
          <Button
            label="К последнему"
            kind="quiet"
            size="small"
            onPress={() => void selectMeasurement(last.id)}
          />
        )}
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 4 },
  day: { minWidth: 84, alignItems: 'center' },
  date: face('heavy', 16),
  end: { flex: 1, alignItems: 'flex-end' },
});
