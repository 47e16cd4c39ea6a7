import { StyleSheet } from 'react-native';

import { dayUnlessToday, timeOfDay } from '@/foundation/language/dayAndTime';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

interface OfflineLineProps {
  trouble: string;
  /** When the server last told of the athlete. */
  knownAt: number | null;
}

export function OfflineLine({ trouble, knownAt }: OfflineLineProps) {
  const { ink } = useTheme();
  const shown = knownAt
    ? `показано на ${timeOfDay(new Date(knownAt))}${dayUnlessToday(new Date(knownAt))}`
    : 'показано то, что было на телефоне';
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.line, ink.muted]}>
      {`${trouble} · ${shown}`}
    </Text>
  );
}

const styles = StyleSheet.create({ line: face('semibold', 13) });
