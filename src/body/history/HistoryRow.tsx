import { memo, type ReactNode, useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import { rowDay, rowFigures } from '@/body/history/historyRows';
import { dateOf } from '@/foundation/language/days';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import type { RowFrame } from '@/foundation/ui/sheet/menuPlace';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { Measurement } from '@/records/accountRecords';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

const HOLD_MS = 400;

interface HistoryRowProps {
  measurement: Measurement;
  selected: boolean;
  /** Its menu is open. */
  held: boolean;
  /** A hairline above. */
  divided: boolean;
  onSelect: (id: string) => void;
  /** Without it nothing happens to a held row. */
  onHold?: (measurement: Measurement, frame: RowFrame) => void;
}

export const HistoryRow = memo(function HistoryRow({
  measurement,
  selected,
  held,
  divided,
  onSelect,
  onHold,
}: HistoryRowProps) {
  const { colors, lines } = useTheme();
  const row = useRef<ViewInstance>(null);
  const hold = () =>
    row.current?.measureInWindow((x, y, width, height) =>
      onHold?.(measurement, { x, y, width, height }),
    );
  const color = selected ? colors.text : colors.muted;
  const look = [selected ? styles.heavy : styles.regular, { color }];
  return (
    <Pressable
      ref={row}
      accessibilityLabel={`Замер ${dateOf(measurement.measured_on)}${selected ? ', показан' : ''}`}
      aria-selected={selected}
      pressedLook="card"
      onPress={() => onSelect(measurement.id)}
      {...(onHold && {
        accessibilityHint: 'Удерживайте, чтобы удалить',
        accessibilityActions: [{ name: 'longpress', label: 'Показать или удалить замер' }],
        onAccessibilityAction: hold,
        delayLongPress: HOLD_MS,
        onLongPress: hold,
      })}
      style={[
        styles.row,
        { borderTopWidth: lines.hairline },
        { borderTopColor: divided ? colors.panelSoft : 'transparent' },
        (selected || held) && { backgroundColor: colors.panelSoft },
      ]}
    >
      <Columns
        day={<Text style={look}>{`${selected ? '● ' : ''}${rowDay(measurement)}`}</Text>}
        figures={rowFigures(measurement).map((figure, index) => (
          <Text key={index} style={[look, tabular, styles.figure]}>
            {figure}
          </Text>
        ))}
      />
    </Pressable>
  );
});

export function ColumnLabels() {
  const text = useProgressStyles();
  return (
    <View style={styles.labels}>
      <Columns
        day={null}
        figures={['вес', 'мышцы', 'жир %'].map(label => (
          <Text key={label} numberOfLines={1} style={[text.tiny, styles.figure]}>
            {label}
          </Text>
        ))}
      />
    </View>
  );
}

const WIDTHS = [56, 56, 46];
const DAY_WIDTH = 88;

/** The day stands above its figures where both have no room on one line. */
function Columns({ day, figures }: { day: ReactNode; figures: readonly ReactNode[] }) {
  const scale = useTextScale();
  return (
    <>
      <View style={[styles.day, { flexBasis: DAY_WIDTH * scale }]}>{day}</View>
      <View style={styles.figures}>
        {figures.map((figure, index) => (
          <View key={index} style={[styles.column, { width: (WIDTHS[index] ?? 0) * scale }]}>
            {figure}
          </View>
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    ...inRow,
    minHeight: 44,
    marginHorizontal: -8,
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderRadius: 10,
    flexWrap: 'wrap',
  },
  labels: { flexDirection: 'row', flexWrap: 'wrap' },
  day: { flexGrow: 1 },
  figures: { maxWidth: '100%', marginLeft: 'auto', flexDirection: 'row' },
  column: { flexShrink: 1 },
  figure: { textAlign: 'right' },
  heavy: face('heavy', 14),
  regular: face('regular', 14),
});
