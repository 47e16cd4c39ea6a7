import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { MeasurementArrow } from '@/body/MeasurementArrow';
import { sharedPreviousMeasurement, tileValues } from '@/body/tab/bodyTiles';
import { dateLong, dateOf } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { readAsProps } from '@/platform/accessibility';
import type { Measurement } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface DateSwitcherProps {
  measurements: readonly Measurement[];
  selected: Measurement;
}

/** Steps through the analyser's measurements; the whole page follows. */
export const DateSwitcher = memo(function DateSwitcher({
  measurements,
  selected,
}: DateSwitcherProps) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  const selectMeasurement = useVandelorix(session => session.selectMeasurement);
  const index = measurements.indexOf(selected);
  const before = measurements[index - 1];
  const last = measurements.at(-1);
  const compareTo =
    sharedPreviousMeasurement(tileValues(measurements, index), selected.id) ?? before;
  const [note, spokenNote] = compareTo
    ? [`к${NBSP}${dateOf(compareTo.measured_on)}`, `сравнение с ${dateLong(compareTo.measured_on)}`]
    : ['первый замер', 'первый замер'];

  return (
    <View role="group" accessibilityLabel="Замер" style={styles.row}>
      <MeasurementArrow back to={before} />
      <View
        {...readAsProps(`Замер ${dateLong(selected.measured_on)}, ${spokenNote}`)}
        style={styles.day}
      >
        <Text style={[styles.date, ink.text]}>{dateOf(selected.measured_on)}</Text>
        <Text style={text.small}>{note}</Text>
      </View>
      <MeasurementArrow to={measurements[index + 1]} />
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
  row: { ...inRow, minHeight: 48, gap: 4 },
  day: { minWidth: 84, alignItems: 'center' },
  date: face('heavy', 16),
  end: { flex: 1, alignItems: 'flex-end' },
});
