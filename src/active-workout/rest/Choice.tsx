import { StyleSheet } from 'react-native';

import { plainSpaces } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chip } from '@/foundation/ui/Chip';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';

interface ChoiceProps {
  title: string;
  active: boolean;
  onPress: () => void;
  /** A row with a ring instead of a pill among others. */
  radio?: boolean;
}

export function Choice({ title, active, onPress, radio = false }: ChoiceProps) {
  const { colors, ink } = useTheme();
  const crowded = useIsCrowded();
  if (!radio) {
    return (
      <Chip
        look="inverse"
        snug
        label={title}
        spoken={plainSpaces(title)}
        on={active}
        minHeight={crowded ? 56 : 44}
        onPress={onPress}
        style={[styles.chip, crowded && styles.half]}
      />
    );
  }
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={plainSpaces(title)}
      aria-checked={active}
      onPress={onPress}
      pressedLook="card"
      style={styles.row}
    >
      <ChoiceMark on={active} form="dot" size={22} color={colors.now} idle={colors.faint} />
      <Text style={[styles.title, ink.text]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, minHeight: 44, gap: 12 },
  title: { flexShrink: 1, ...face('bold', 16) },
  chip: { minWidth: 64, flexGrow: 1 },
  half: { minWidth: '43%' },
});
