import { StyleSheet, View } from 'react-native';

import type { AppSettings } from '@/foundation/settings/appSettings';
import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

type TextBoost = AppSettings['textBoost'];

const BOOSTS: readonly { value: TextBoost; label: string; spoken: string }[] = [
  { value: 1, label: 'Как в системе', spoken: 'Как в системе' },
  { value: 1.15, label: '+15%', spoken: 'Крупнее на 15 процентов' },
  { value: 1.3, label: '+30%', spoken: 'Крупнее на 30 процентов' },
];

interface BoostChoiceProps {
  value: TextBoost;
  onChange: (value: TextBoost) => void;
}

export function BoostChoice({ value: chosen, onChange }: BoostChoiceProps) {
  const { colors, lines, radius } = useTheme();
  const borderWidth = lines.card > 1 ? lines.card : 1.5;
  const [ordinary, ...larger] = BOOSTS.map(({ value, label, spoken }) => {
    const on = value === chosen;
    return (
      <Pressable
        key={value}
        accessibilityRole="radio"
        accessibilityLabel={spoken}
        aria-checked={on}
        aria-selected={on}
        onPress={() => onChange(value)}
        style={[
          styles.segment,
          { borderWidth, borderRadius: radius.sm },
          on ? { backgroundColor: colors.background, borderColor: colors.text } : styles.unchosen,
        ]}
      >
        <Text style={[styles.label, { color: on ? colors.text : colors.muted }]}>{label}</Text>
      </Pressable>
    );
  });
  return (
    <View
      accessibilityRole="radiogroup"
      accessibilityLabel="Текст в тренировке"
      style={[styles.choice, { backgroundColor: colors.panelSoft, borderRadius: radius.md }]}
    >
      {ordinary}
      <View style={styles.larger}>{larger}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { padding: 4, flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  // These two stay together where they have no room beside the first.
  larger: { flexGrow: 2, flexDirection: 'row', gap: 4 },
  segment: { ...centred, flexGrow: 1, minHeight: 44, paddingHorizontal: 6 },
  unchosen: { borderColor: 'transparent' },
  label: face('bold', 14),
});
