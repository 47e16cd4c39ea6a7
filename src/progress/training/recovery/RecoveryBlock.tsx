import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { NBSP, typo } from '@/foundation/language/russian';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { useGroupLoading } from '@/foundation/ui/AllLoadedBoundary';
import { Text } from '@/foundation/ui/Text';
import { useMeasuredSize } from '@/foundation/useMeasuredSize';
import { BarRow } from '@/progress/training/recovery/BarRow';
import { DayScale } from '@/progress/training/recovery/DayScale';
import { FirstLine } from '@/progress/training/recovery/FirstLine';
import { Legend } from '@/progress/training/recovery/Legend';
import { ReadyDisc } from '@/progress/training/recovery/ReadyDisc';
import { RecoveryHead } from '@/progress/training/recovery/RecoveryHead';
import { RECOVERY_LOOK } from '@/progress/training/recovery/recoveryLook';
import { recoverySummary } from '@/progress/training/recovery/recoveryTexts';
import { RECOVERY_WINDOW_DAYS, type RecoveryRow } from '@/training-data/recovery';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface RecoveryBlockProps {
  rows: readonly RecoveryRow[];
  loading: boolean;
  /** All workouts that count are loaded. */
  complete: boolean;
  /** None were done lately. */
  empty: boolean;
  wide?: boolean;
}

const PADDING = 14;

/** How wide the card will be in its page. A card that learned it only when measured would change its height. */
const widthIn = (window: number, wide: boolean) =>
  wide ? (Math.min(window, 1080) - 68) / 2 : window - 2 * spacing.page;

/** Which muscles still rest, and until when. */
export function RecoveryBlock({ rows, wide = false, ...load }: RecoveryBlockProps) {
  const text = useProgressStyles();
  const { ink } = useTheme();
  const large = useLargeText();
  const [{ width }, onLayout] = useMeasuredSize();
  const window = useWindowDimensions();
  const inner = (width || widthIn(window.width, wide)) - 2 * PADDING;
  const room = RECOVERY_LOOK.sideBySideFrom * Math.max(1, useTextScale());
  const stacked = large || inner < room;
  const split = recoverySummary(rows);
  useGroupLoading(load.loading);
  // Read once, because the page is made anew with every day.
  const [now] = useState(() => new Date());
  const message = loadMessage(rows.length > 0, load);
  const { resting, readyLine } = split;
  return (
    <View onLayout={onLayout} style={[text.card, text.filled, styles.card]}>
      <Text accessibilityRole="header" style={text.title}>
        Восстановление
      </Text>
      {message !== null && <Text style={[text.body, styles.message]}>{message}</Text>}
      {rows.length > 0 && <RecoveryHead split={split} wide={wide} stacked={stacked} />}
      {resting.length > 0 && (
        <>
          <DayScale stacked={stacked} now={now} />
          <View style={stacked ? styles.stackedRows : styles.rows}>
            {resting.map((row, index) => (
              <BarRow key={row.muscle} row={row} now={now} stacked={stacked} first={index === 0} />
            ))}
          </View>
        </>
      )}
      {readyLine !== null && (
        <View style={styles.ready}>
          <FirstLine textStyle={styles.readyText}>
            <ReadyDisc filled />
          </FirstLine>
          <Text style={[styles.readyText, ink.muted]}>{readyLine}</Text>
        </View>
      )}
      {resting.length > 0 && <Legend />}
      {rows.length > 0 && !load.complete && !load.loading && (
        <Text style={[text.small, styles.note]}>
          {typo('Часть тренировок не загрузилась, список может быть неполным.')}
        </Text>
      )}
    </View>
  );
}

function loadMessage(
  hasRows: boolean,
  { loading, complete, empty }: Pick<RecoveryBlockProps, 'loading' | 'complete' | 'empty'>,
): string | null {
  if (empty) {
    return `За последние ${RECOVERY_WINDOW_DAYS}${NBSP}дней завершённых тренировок нет.`;
  }
  if (hasRows) return null;
  if (loading) return 'Загрузка тренировок…';
  return complete
    ? 'В последних тренировках нет отмеченных силовых подходов.'
    : 'Не удалось загрузить тренировки.';
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: PADDING, paddingVertical: 12 },
  message: { marginTop: 10 },
  rows: { marginTop: 8, gap: RECOVERY_LOOK.rowGap },
  stackedRows: { marginTop: 4 },
  ready: { marginTop: 12, flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  readyText: { flexShrink: 1, fontVariant: ['tabular-nums'], ...face('regular', 12, 17) },
  note: { marginTop: 8 },
});
