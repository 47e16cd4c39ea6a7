import { StyleSheet } from 'react-native';

import { timeOfDay } from '@/foundation/language/dayAndTime';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useVandelorix } from '@/session/useVandelorix';

interface OfflineLineProps {
  /** The server hasn't told of the athlete now. */
  failed: boolean;
  /** When it last did. */
  knownAt: number | null;
}

export function OfflineLine({ failed, knownAt }: OfflineLineProps) {
  const { colors } = useTheme();
  const offline = useVandelorix(session => session.offline);
  if (!offline && !failed) return null;
  const shown = knownAt
    ? `показано на ${timeOfDay(new Date(knownAt))}`
    : 'показано то, что было на телефоне';
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.line, { color: colors.muted }]}>
      {`Нет сети · ${shown}`}
    </Text>
  );
}

const styles = StyleSheet.create({ line: face('semibold', 13) });
