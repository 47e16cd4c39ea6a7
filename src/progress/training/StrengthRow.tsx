import { StyleSheet, View } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { FlatSpark } from '@/progress/training/FlatSpark';
import { lineSpoken, type StrengthLine } from '@/progress/training/strengthLines';
import { useNarrowGrid } from '@/progress/training/wide/useNarrowGrid';
import { MiniSpark } from '@/workout-ui/progress/MiniSpark';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

export const STRENGTH_ROW_HEIGHT = 56;

interface StrengthRowProps {
  line: StrengthLine;
  first: boolean;
  /** Says in words that the last result is a record. */
  tellRecord?: boolean;
  onOpen: (exerciseId: string) => void;
}

/** An exercise with its one-rep maximum and how that has changed. */
export function StrengthRow({ line, first, tellRecord = false, onOpen }: StrengthRowProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const large = useLargeText();
  const narrow = useNarrowGrid();
  return (
    <Pressable
      accessibilityLabel={lineSpoken(line)}
      pressedLook="card"
      onPress={() => onOpen(line.id)}
      style={[styles.row, !first && { borderTopWidth: 1, borderTopColor: colors.panelSoft }]}
    >
      <View style={styles.words}>
        <Text style={[styles.name, { color: colors.text }]}>{line.name}</Text>
        <Text style={text.small}>
          1ПМ {line.max}
          {tellRecord && line.record ? ' · рекорд' : ''}
        </Text>
      </View>
      {!large && !narrow && (line.grown ? <MiniSpark points={line.points} /> : <FlatSpark />)}
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        style={[styles.figure, tabular, { color: line.grown ? colors.text : colors.muted }]}
      >
        {line.figure}
      </Text>
      <Chevron size={14} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: STRENGTH_ROW_HEIGHT,
    paddingVertical: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  words: { flex: 1, minWidth: 0 },
  name: face('bold', 14, 17.5),
  figure: { minWidth: 64, ...face('heavy', 15), textAlign: 'right' },
});
