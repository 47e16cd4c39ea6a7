import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Chip, type ChipProps } from '@/coach/ui/Chip';
import { coachStyles } from '@/coach/ui/coachStyles';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { useFoldLayout } from '@/foundation/useFoldLayout';

/**
 * From this width on (in points, with text in its ordinary size) three days stand beside one
 * another.
 */
const THREE = 410;

interface DayChipsProps {
  /** The first one is today, with the longest words. */
  days: readonly string[];
  chipOf: (day: string) => ChipProps;
  /** After the days. */
  children?: ReactNode;
}

/** Days to choose from. On phones they stand in columns, so that a tick moves none of them. */
export function DayChips({ days, chipOf, children }: DayChipsProps) {
  const { width, isWide } = useFoldLayout();
  const large = useLargeText();
  const columns = width / useTextScale() < THREE ? 2 : 3;
  const inColumns = !isWide && !large;
  const widthOf = (index: number) => `${((index === 0 ? 2 : 1) / columns) * 100}%` as const;
  return (
    <View style={inColumns ? styles.grid : coachStyles.wrap}>
      {days.map((day, index) => (
        <View
          key={day}
          style={inColumns ? [styles.cell, { width: widthOf(index) }] : large && styles.whole}
        >
          <Chip snug={inColumns} {...chipOf(day)} />
        </View>
      ))}
      {children}
    </View>
  );
}

const GAP = 8;

const styles = StyleSheet.create({
  grid: { marginHorizontal: -GAP / 2, flexDirection: 'row', flexWrap: 'wrap', rowGap: GAP },
  cell: { paddingHorizontal: GAP / 2 },
  whole: { width: '100%' },
});
