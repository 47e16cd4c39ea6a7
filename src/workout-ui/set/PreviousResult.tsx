import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { SetView } from '@/records/workoutTypes';
import { propsComparator } from '@/workout-ui/propsComparator';
import { fittingFontSize } from '@/workout-ui/set/cellValues';
import { previousText } from '@/workout-ui/set/setColumns';
import { deltaText, recordSpoken } from '@/workout-ui/set/setRowTexts';
import type { SetColumn } from '@/workout-ui/set/setTable';

interface PreviousResultProps extends Pick<
  SetView,
  'previous' | 'delta' | 'isRecord' | 'estimatedOneRm'
> {
  /** In place of what the last time's values give. */
  text?: string;
  cols: readonly SetColumn[];
  fontSize: number;
}

/** The last time, and what has changed since then. */
export const PreviousResult = memo(function PreviousResult({
  previous,
  delta,
  isRecord,
  estimatedOneRm,
  text,
  cols,
  fontSize,
}: PreviousResultProps) {
  const { colors, ink } = useTheme();
  // Three cells beside it leave little room on a narrow phone.
  const crowded = cols.length > 2;
  const [width, setWidth] = useState(0);
  return (
    <View
      onLayout={crowded ? ({ nativeEvent }) => setWidth(nativeEvent.layout.width) : undefined}
      style={crowded ? styles.crowded : styles.column}
    >
      <LastTime
        text={text ?? previousText({ previous }, cols)}
        fontSize={fontSize}
        crowded={crowded}
        width={width}
      />
      {(delta !== null || isRecord) && (
        <View style={styles.change}>
          {delta !== null && (
            <Text
              maxFontSizeMultiplier={1.25}
              style={[styles.delta, tabular, delta < 0 ? ink.worse : ink.text]}
            >
              {deltaText(delta)}
            </Text>
          )}
          {isRecord && (
            <Text
              accessibilityLabel={recordSpoken(estimatedOneRm)}
              maxFontSizeMultiplier={1.25}
              style={[styles.record, { backgroundColor: colors.record, color: colors.onRecord }]}
            >
              Рекорд
            </Text>
          )}
        </View>
      )}
    </View>
  );
}, propsComparator('previous'));

interface LastTimeProps {
  text: string;
  fontSize: number;
  crowded: boolean;
  /** 0 until it is measured. */
  width: number;
}

/**
 * A component of its own, because fitting the text takes a browser long and a tick doesn't change
 * it.
 */
const LastTime = memo(function LastTime({ text, fontSize, crowded, width }: LastTimeProps) {
  const { colors } = useTheme();
  const lines = text.split('\n');
  const measured = width > 0;
  const size =
    crowded && measured
      ? Math.min(fontSize, ...lines.map(line => fittingFontSize(line, width, Infinity)))
      : fontSize;
  return (
    <Text
      numberOfLines={lines.length}
      adjustsFontSizeToFit
      minimumFontScale={0.7}
      maxFontSizeMultiplier={crowded ? 1 : 1.25}
      style={[
        styles.text,
        tabular,
        { color: colors.muted, fontSize: size, lineHeight: Math.round(size * 1.3) },
        crowded && !measured && styles.unmeasured,
      ]}
    >
      {text}
    </Text>
  );
});

const column = { flex: 1, alignItems: 'center', justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  // On a narrow phone the text also takes the gaps beside its column.
  column: { ...column, marginHorizontal: -2 },
  crowded: { ...column, marginHorizontal: -4 },
  text: { fontFamily: fonts.semibold, textAlign: 'center' },
  unmeasured: { opacity: 0 },
  change: { ...inRow, flexWrap: 'wrap', justifyContent: 'center', columnGap: 4 },
  delta: face('bold', 12),
  record: { paddingHorizontal: 5, borderRadius: 8, overflow: 'hidden', ...face('heavy', 11) },
});
