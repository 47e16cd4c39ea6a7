import { StyleSheet, View } from 'react-native';

import type { SetView } from '@/engine/workoutTypes';
import { fonts } from '@/foundation/palettes';
import { Text } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';
import { deltaText, recordSpoken } from '@/workout-ui/set/setRowTexts';
import { tabular } from '@/workout-ui/useWorkoutStyles';

interface PreviousResultProps {
  row: SetView;
  text: string;
  fontSize: number;
}

/** The last time, and what has changed since then. */
export function PreviousResult({ row, text, fontSize }: PreviousResultProps) {
  const { colors } = useTheme();
  const { delta, isRecord } = row;
  return (
    <View style={styles.column}>
      <Text
        numberOfLines={text.includes('\n') ? 2 : 1}
        adjustsFontSizeToFit
        minimumFontScale={0.7}
        maxFontSizeMultiplier={1.25}
        style={[
          styles.text,
          tabular,
          { color: colors.muted, fontSize, lineHeight: Math.round(fontSize * 1.3) },
        ]}
      >
        {text}
      </Text>
      {(delta !== null || isRecord) && (
        <View style={styles.change}>
          {delta !== null && (
            <Text
              maxFontSizeMultiplier={1.25}
              style={[styles.delta, tabular, { color: delta < 0 ? colors.worse : colors.text }]}
            >
              {deltaText(delta)}
            </Text>
          )}
          {isRecord && (
            <Text
              accessibilityLabel={recordSpoken(row.estimatedOneRm)}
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
}

const styles = StyleSheet.create({
  column: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { fontFamily: fonts.semibold, textAlign: 'center' },
  change: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: 6,
  },
  delta: { fontFamily: fonts.bold, fontSize: 12, lineHeight: 16 },
  record: {
    paddingHorizontal: 6,
    borderRadius: 8,
    overflow: 'hidden',
    fontFamily: fonts.heavy,
    fontSize: 11,
    lineHeight: 16,
  },
});
