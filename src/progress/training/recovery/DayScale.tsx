import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useNameWidth } from '@/progress/training/recovery/BarRow';
import { RECOVERY_LOOK } from '@/progress/training/recovery/recoveryLook';
import { scaleDays } from '@/progress/training/recovery/recoveryScale';

/** The weekdays over the columns of the bars. */
export function DayScale({ stacked, now }: { stacked: boolean; now: Date }) {
  const { colors } = useTheme();
  const besideNames = { marginLeft: useNameWidth() + RECOVERY_LOOK.nameToBar };
  return (
    <View aria-hidden style={[styles.scale, !stacked && besideNames]}>
      {scaleDays(now).map(({ label, today, past }, index) => (
        <View key={index} style={styles.day}>
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={1.3}
            style={[
              styles.label,
              today
                ? { color: colors.text, fontFamily: fonts.heavy }
                : { color: past ? colors.faint : colors.muted },
            ]}
          >
            {label}
          </Text>
          <View style={[styles.rule, today && { backgroundColor: colors.text }]} />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  scale: { marginTop: 10, flexDirection: 'row' },
  day: { flex: 1, minWidth: 0, alignItems: 'center', gap: 1 },
  label: face('semibold', 11, 14),
  rule: { alignSelf: 'stretch', height: 2 },
});
