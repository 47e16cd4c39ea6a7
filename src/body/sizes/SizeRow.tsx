import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SizeRowView } from '@/body/sizes/sizeRows';
import { plainSpaces } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface SizeRowProps {
  row: SizeRowView;
  /** True when the day stands in the row itself and not over several rows. */
  alone: boolean;
  /** Opens the day; without it the row is plain. */
  onPress?: (date: string) => void;
}

export function SizeRow({ row, alone, onPress }: SizeRowProps) {
  const { colors, ink } = useTheme();
  const text = useProgressStyles();
  const { change } = row;
  const line = (
    <ValueLine
      swatch={row.isGirth ? colors.now : undefined}
      left={
        <>
          <Text style={[styles.label, ink.text]}>
            {row.label}
            {row.tag !== '' && <Text style={[styles.tag, ink.muted]}>{` · ${row.tag}`}</Text>}
          </Text>
          {alone && <Text style={text.small}>{row.origin}</Text>}
        </>
      }
      right={
        <>
          <Text style={[styles.value, tabular, ink.text]}>{row.value}</Text>
          <Text
            style={[
              styles.change,
              tabular,
              !change ? ink.faint : change.toward ? ink.done : ink.muted,
            ]}
          >
            {change ? change.text : 'первый замер'}
          </Text>
        </>
      }
    />
  );
  if (!onPress) {
    return <View {...readAsProps(row.spoken)}>{line}</View>;
  }
  return (
    <Pressable
      accessibilityLabel={row.spoken}
      accessibilityHint="Открывает запись этой даты"
      pressedLook="card"
      onPress={() => onPress(row.date)}
    >
      {line}
    </Pressable>
  );
}

interface RatioRowProps {
  label: string;
  value: number;
  /** The norm. */
  note: string | null;
  over: boolean;
}

export function RatioRow({ label, value, note, over }: RatioRowProps) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  const shown = value.toFixed(2).replace('.', ',');
  const norm = note ? `, ${plainSpaces(note)}` : '';
  return (
    <View {...readAsProps(`${label}: ${shown}${norm}${over ? ', выше нормы' : ''}`)}>
      <ValueLine
        left={<Text style={[styles.label, ink.text]}>{label}</Text>}
        right={
          <>
            <Text style={[styles.value, tabular, over ? ink.worse : ink.text]}>{shown}</Text>
            {note && (
              <Text style={[text.tiny, over && ink.worse]}>
                {over ? `выше нормы · ${note}` : note}
              </Text>
            )}
          </>
        }
      />
    </View>
  );
}

interface ValueLineProps {
  /** The colour of the swatch; the tapes on the figure have the same one. */
  swatch?: string;
  left: ReactNode;
  right: ReactNode;
}

/** What was measured at the left, the value at the right. */
function ValueLine({ swatch = 'transparent', left, right }: ValueLineProps) {
  const scale = useTextScale();
  const besideLabel = { top: 4 + 3 * scale, height: 14 * scale };
  return (
    <View style={styles.line}>
      <View style={[styles.swatch, besideLabel, { backgroundColor: swatch }]} />
      <View style={styles.left}>{left}</View>
      <View style={styles.right}>{right}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  label: face('bold', 14),
  tag: face('regular', 13),
  value: face('heavy', 15),
  change: { ...face('semibold', 12), textAlign: 'right' },
  line: { minHeight: 44, paddingVertical: 4, flexDirection: 'row', gap: 8 },
  // Lies in the card's margin, so that all words begin at one line.
  swatch: { position: 'absolute', left: -9, width: 3, borderRadius: 2 },
  left: { flex: 1, minWidth: 0 },
  right: { flexShrink: 1, alignItems: 'flex-end' },
});
