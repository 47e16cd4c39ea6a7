import { Pressable, StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/palettes';
import { CheckIcon } from '@/foundation/ui/Icons';
import { Text } from '@/foundation/ui/Text';
import { useTouchSize } from '@/foundation/useA11y';
import { useTheme } from '@/foundation/useTheme';
import { dateWithYear } from '@/workout-ui/manualOneRm';
import type { DayChoice } from '@/workout-ui/useOneRmForm';

interface OneRmDaysProps {
  form: { day: DayChoice; picked: Date | null; change: (part: { day: DayChoice }) => void };
}

/** The day on which a maximum was lifted. */
export function OneRmDays({ form }: OneRmDaysProps) {
  const { colors } = useTheme();
  const other = form.day === 'other' && form.picked ? dateWithYear(form.picked) : 'Другая дата…';
  const labels: readonly (readonly [DayChoice, string])[] = [
    ['today', 'Сегодня'],
    ['yesterday', 'Вчера'],
    ['other', other],
  ];
  return (
    <View style={styles.days}>
      <Text style={[styles.title, { color: colors.muted }]}>Когда</Text>
      <View accessibilityRole="radiogroup" accessibilityLabel="Когда" style={styles.chips}>
        {labels.map(([day, label]) => (
          <DayChip
            key={day}
            label={label}
            checked={form.day === day}
            onPress={() => form.change({ day })}
          />
        ))}
      </View>
    </View>
  );
}

interface DayChipProps {
  label: string;
  checked: boolean;
  onPress: () => void;
}

function DayChip({ label, checked, onPress }: DayChipProps) {
  const { colors, radius } = useTheme();
  const minHeight = useTouchSize(44);
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={label}
      aria-checked={checked}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        {
          minHeight,
          backgroundColor: colors.panelSoft,
          borderRadius: radius.pill,
          borderColor: checked ? colors.text : 'transparent',
        },
        pressed && styles.pressed,
      ]}
    >
      {checked && <CheckIcon size={12} color={colors.text} />}
      <Text style={[styles.text, { color: checked ? colors.text : colors.muted }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  days: { gap: 6 },
  title: { fontFamily: fonts.semibold, fontSize: 13, lineHeight: 18 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    paddingHorizontal: 14,
    borderWidth: 1.5,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  text: { fontFamily: fonts.bold, fontSize: 14, lineHeight: 20 },
  pressed: { opacity: 0.7 },
});
