import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { workedFills } from '@/foundation/figure/figureFills';
import { useLargeText } from '@/foundation/settings/useA11y';
import { inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { readAsProps } from '@/platform/accessibility';
import { RECOVERY_LOOK } from '@/progress/training/recovery/recoveryLook';
import type { RecoverySplit } from '@/progress/training/recovery/recoveryTexts';
import { useBodySex } from '@/session/useBodySex';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface RecoveryHeadProps {
  split: RecoverySplit;
  wide: boolean;
  /** The names stand above their bars. */
  stacked: boolean;
}

/** The body, and how many of its muscles rest. */
export function RecoveryHead({ split, wide, stacked }: RecoveryHeadProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const sex = useBodySex();
  const { width } = useWindowDimensions();
  const heights = RECOVERY_LOOK.figure;
  const screen = width < RECOVERY_LOOK.narrowScreen ? heights.narrow : heights.phone;
  const muscles = split.resting.map(row => row.muscle);
  return (
    <View style={styles.head}>
      <BodyFigure
        fills={workedFills(muscles, colors.figureRecovering)}
        gap={RECOVERY_LOOK.figureGap}
        sex={sex}
        height={large ? heights.large : wide ? heights.wide : screen}
        accessibilityLabel={split.figureLabel}
      />
      <View style={[styles.tiles, wide && !stacked && styles.sideBySide]}>
        <Count label="Отдыхают" count={split.resting.length} />
        <Count label="Готовы" count={split.ready.length} />
      </View>
    </View>
  );
}

function Count({ label, count }: { label: string; count: number }) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  return (
    <View
      {...readAsProps(`${label}: ${count}`)}
      style={[text.tile, styles.tile, { backgroundColor: colors.panelSoft }]}
    >
      <Text style={text.small}>{label}</Text>
      <Text style={text.tileValue}>{count}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { ...inRow, marginTop: 12, gap: RECOVERY_LOOK.figureToTiles },
  tiles: { flex: 1, minWidth: 0, gap: 8 },
  sideBySide: { flexDirection: 'row' },
  tile: { flexShrink: 0, flexBasis: 'auto' },
});
