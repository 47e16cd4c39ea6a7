import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { LARGE_LAYOUT_AT } from '@/foundation/settings/textScale';
import { useTextScale } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { columnHeader, previousHeader } from '@/workout-ui/set/setColumns';
import {
  columnWidth,
  rowStyles,
  type SetColumn,
  TABLE,
  type TableSize,
} from '@/workout-ui/set/setTable';

interface SetTableHeadProps {
  cols: readonly SetColumn[];
  size: TableSize;
  /** Over the column of set numbers. */
  first?: string;
  /** Over the machine's levels. */
  level: string;
}

/** Hidden from screen readers, because the label of every cell names its column. */
export const SetTableHead = memo(function SetTableHead({
  cols,
  size,
  first = '',
  level,
}: SetTableHeadProps) {
  const color = useTheme().colors.faint;
  const large = useTextScale() >= LARGE_LAYOUT_AT;
  const layout = TABLE[size];
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[rowStyles.head, { gap: layout.gap }]}
    >
      <Head color={color} width={layout.set} text={first} />
      <Head
        color={color}
        text={previousHeader(cols, size, large)}
        growth={cols.length > 2 ? 1.15 : undefined}
      />
      {cols.map(column => (
        <Head
          key={column}
          color={color}
          width={columnWidth(column, layout)}
          text={columnHeader(column, size, large, level)}
        />
      ))}
      <Head color={color} width={layout.check} text="" />
    </View>
  );
});

interface HeadProps {
  color: string;
  width?: number;
  text: string;
  growth?: number;
}

function Head({ color, width, text, growth = 1.4 }: HeadProps) {
  return (
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={growth}
      style={[
        rowStyles.headText,
        styles.word,
        { color },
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
