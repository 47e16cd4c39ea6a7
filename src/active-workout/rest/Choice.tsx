import { StyleSheet } from 'react-native';

import { spaced } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useCrowded } from '@/foundation/useCrowded';

interface ChoiceProps {
  title: string;
  active: boolean;
  onPress: () => void;
  /** A row with a ring instead of a pill among others. */
  radio?: boolean;
}

export function Choice({ title, active, onPress, radio = false }: ChoiceProps) {
  const { colors } = useTheme();
  const crowded = useCrowded();
  const chip = active
    ? { backgroundColor: colors.text, borderColor: colors.text }
    : { backgroundColor: colors.panel, borderColor: colors.border };
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={spaced(title)}
      aria-checked={active}
      onPress={onPress}
      pressedLook="card"
      style={radio ? styles.row : [styles.chip, crowded && styles.largeChip, chip]}
    >
      {radio && (
        <ChoiceMark on={active} form="dot" size={22} color={colors.now} idle={colors.faint} />
      )}
      <Text
        style={[
          radio ? styles.title : [styles.chipText, tabular],
          { color: active && !radio ? colors.panel : colors.text },
        ]}
      >
        {title}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { flexShrink: 1, ...face('bold', 16) },
  chip: {
    flexBasis: 76,
    flexGrow: 1,
    minHeight: 44,
    paddingHorizontal: 8,
    borderRadius: 999,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  largeChip: { flexBasis: '43%', minHeight: 56 },
  chipText: face('bold', 15),
});
