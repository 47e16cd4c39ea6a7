import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { WEEKDAYS_SHORT } from '@/foundation/language/days';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { GAP, GAP_LARGE, RING_COLUMN } from '@/plan/calendar/month/gridSize';

const [SUNDAY, ...WORKDAYS] = WEEKDAYS_SHORT;

export const WeekdayHeads = memo(function WeekdayHeads() {
  const { colors } = useTheme();
  const large = useLargeText();
  const look = large ? { color: colors.text, fontFamily: fonts.heavy } : { color: colors.faint };
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.row, large && styles.largeRow]}
    >
      {[...WORKDAYS, SUNDAY].map(name => (
        <Text key={name} maxFontSizeMultiplier={1.6} style={[styles.name, look]}>
          {name}
        </Text>
      ))}
      {!large && <View style={styles.rings} />}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: GAP },
  largeRow: { gap: GAP_LARGE },
  name: { flex: 1, textAlign: 'center', ...face('bold', 11) },
  rings: { width: RING_COLUMN },
});
