import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { weekdays } from '@/training-data/goals/questionnaire';

interface DayChipsProps {
  days: readonly number[];
  onToggle: (day: number) => void;
}

export function DayChips({ days, onToggle }: DayChipsProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.block}>
      <View style={styles.head}>
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
          В какие дни удобно
        </Text>
        <Text style={[styles.optional, { color: colors.faint }]}>по желанию</Text>
      </View>
      <View style={styles.chips}>
        {weekdays.map(({ n, short, full }) => (
          <DayChip
            key={n}
            short={short}
            full={full}
            on={days.includes(n)}
            onPress={() => onToggle(n)}
          />
        ))}
      </View>
    </View>
  );
}

interface DayChipProps {
  short: string;
  full: string;
  on: boolean;
  onPress: () => void;
}

function DayChip({ short, full, on, onPress }: DayChipProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={full}
      aria-checked={on}
      pressedLook="card"
      hitSlop={{ left: 3, right: 3 }}
      onPress={onPress}
      style={[styles.chip, on && { backgroundColor: colors.panelSoft, borderColor: colors.text }]}
    >
      {!on && <DashedOutline color={colors.controlBorder} radius={radius.md} />}
      <View style={styles.mark}>{on && <CheckIcon color={colors.text} />}</View>
      <Text
        maxFontSizeMultiplier={1.5}
        style={[styles.name, on ? { color: colors.text, ...HEAVY } : { color: colors.faint }]}
      >
        {short}
      </Text>
    </Pressable>
  );
}

const HEAVY = { fontFamily: fonts.heavy };

const styles = StyleSheet.create({
  block: { marginTop: 14, gap: 10 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  heading: { flexGrow: 1, ...face('bold', 16) },
  optional: face('regular', 13),
  chips: { flexDirection: 'row', gap: 6 },
  // The unseen border keeps the words in place when the chip is chosen.
  chip: {
    flex: 1,
    minHeight: 56,
    paddingVertical: 6,
    borderWidth: 1.5,
    borderColor: 'transparent',
    borderRadius: radius.md,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
  },
  mark: { height: 14, justifyContent: 'center' },
  name: face('semibold', 14),
});
