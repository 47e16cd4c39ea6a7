import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { LARGE_LAYOUT_AT } from '@/foundation/settings/textScale';
import { useTextScale } from '@/foundation/settings/useA11y';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { columnHeader, previousHeader } from '@/workout-ui/set/setColumns';
import {
  type CardSize,
  columnWidth,
  rowStyles,
  type SetColumn,
  TABLE,
} from '@/workout-ui/set/setTable';

interface SetTableHeadProps {
  cols: readonly SetColumn[];
  size: CardSize;
  /** Over the column of set numbers. */
  first?: string;
  /** Over the machine's levels. */
  level: string;
}

/** The screen reader hears the words with every cell. */
export const SetTableHead = memo(function SetTableHead({
  cols,
  size,
  first = '',
  level,
}: SetTableHeadProps) {
  useUnits();
  const large = useTextScale() >= LARGE_LAYOUT_AT;
  const layout = TABLE[size];
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[rowStyles.head, { gap: layout.gap }]}
    >
      <Head width={layout.set} text={first} />
      <Head text={previousHeader(cols, size, large)} growth={cols.length > 2 ? 1.15 : undefined} />
      {cols.map(column => (
        <Head
          key={column}
          width={columnWidth(column, layout)}
          text={columnHeader(column, size, large, level)}
        />
      ))}
      <Head width={layout.check} text="" />
    </View>
  );
});

interface HeadProps {
  width?: number;
  text: string;
  growth?: number;
}

function Head({ width, text, growth = 1.4 }: HeadProps) {
  const { colors } = useTheme();
  return (
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={growth}
      style={[
        rowStyles.headText,
        styles.word,
        { color: colors.faint },
        width === undefined ? styles.rest : { width: width + 2 * OVERHANG },
      ]}
    >
      {text}
    </Text>
  );
}

/** A long word may stand over its neighbours' columns: their words are short. */
const OVERHANG = 12;

const styles = StyleSheet.create({
  word: { marginHorizontal: -OVERHANG },
  rest: { flex: 1 },
});
