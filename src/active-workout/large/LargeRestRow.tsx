import { StyleSheet, View } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { restClockText } from '@/active-workout/rest/restTexts';
import { useElapsedRest } from '@/active-workout/rest/useElapsedRest';
import { typo } from '@/foundation/language/russian';
import { centred, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import { TimerIcon } from '@/workout-ui/TimerIcon';

interface LargeRestRowProps {
  /** Epoch milliseconds. */
  startedAt: number;
  /** Seconds until the next set may start. */
  lo: number;
  onExtend: () => void;
  onStop: () => void;
}

export function LargeRestRow({ startedAt, lo, onExtend, onStop }: LargeRestRowProps) {
  const { colors, radius } = useTheme();
  const look = {
    backgroundColor: colors.restPanel,
    borderColor: colors.border,
    borderRadius: radius.lg,
  };
  return (
    <View style={[styles.rest, look]}>
      <TimerIcon size={24} color={colors.now} />
      <LargeClock startedAt={startedAt} lo={lo} />
      <Pressable
        accessibilityLabel="Добавить 30 секунд к отдыху"
        onPress={onExtend}
        pressedLook="card"
        style={styles.tool}
      >
        <LargeText size={22}>{typo('+30 с')}</LargeText>
      </Pressable>
      <Pressable
        accessibilityLabel="Завершить отдых"
        onPress={onStop}
        pressedLook="card"
        style={styles.tool}
      >
        <CloseIcon color={colors.text} />
      </Pressable>
    </View>
  );
}

function LargeClock({ startedAt, lo }: Pick<LargeRestRowProps, 'startedAt' | 'lo'>) {
  return (
    <LargeText accessibilityRole="timer" size={24} style={styles.grow}>
      {useElapsedRest(startedAt, seconds => restClockText(seconds, lo))}
    </LargeText>
  );
}

const styles = StyleSheet.create({
  rest: { ...inRow, minHeight: 64, paddingLeft: 14, borderWidth: 1.5, gap: 8 },
  grow: { flex: 1, minWidth: 0 },
  tool: { ...centred, minWidth: 56, minHeight: 56, paddingHorizontal: 8 },
});
