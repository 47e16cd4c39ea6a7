import { StyleSheet, View } from 'react-native';

import type { lastLine, nextLine } from '@/coach/list/athleteRow';
import { dotsAtLineEnd, NBSP, typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

interface AthleteLinesProps {
  last: ReturnType<typeof lastLine>;
  next: ReturnType<typeof nextLine>;
  /** Only where the week's dots have no room. */
  week?: string;
  stacked: boolean;
}

/** What the athlete did last, and what comes next. */
export function LastAndNextWorkout({ last, next, week, stacked }: AthleteLinesProps) {
  const { colors } = useTheme();
  const Line = stacked ? WrappedLine : ColumnLine;
  return (
    <>
      <Line label="Было" text={whole(last.text)} color={last.muted ? colors.muted : colors.text} />
      <Line label="Дальше" text={whole(next.text)} color={colors.text} strong={next.strong} />
      {week !== undefined && <Line label="Неделя" text={week} color={colors.text} />}
    </>
  );
}

/** 4 из 18 stays on one line. */
const whole = (text: string): string =>
  dotsAtLineEnd(typo(text)).replace(/(\d) из/g, `$1${NBSP}из`);

interface LineProps {
  label: string;
  text: string;
  color: string;
  strong?: boolean;
}

function ColumnLine({ label, text, color, strong }: LineProps) {
  const { colors } = useTheme();
  const width = LABEL_WIDTH * useTextScale();
  return (
    <View style={styles.line}>
      <Text style={[styles.text, styles.label, { width, color: colors.faint }]}>{label}</Text>
      <Text style={[styles.text, styles.value, strong && styles.strong, { color }]}>{text}</Text>
    </View>
  );
}

function WrappedLine({ label, text, color, strong }: LineProps) {
  const { ink } = useTheme();
  return (
    <Text style={[styles.text, strong && styles.strong, { color }]}>
      <Text style={[styles.text, ink.faint]}>{`${label}: `}</Text>
      {text}
    </Text>
  );
}

const LABEL_WIDTH = 56;

const styles = StyleSheet.create({
  line: { flexDirection: 'row' },
  // Small, because otherwise the longest label would touch the text.
  label: face('regular', 13, 20),
  value: { flex: 1 },
  text: face('regular', 14),
  strong: face('heavy', 14),
});
