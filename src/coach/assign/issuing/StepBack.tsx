import { StyleSheet } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface StepBackProps {
  /** The athlete's first name. */
  name: string;
  disabled: boolean;
  onPress: () => void;
}

/** Leads back to the step before, above all steps that have one. */
export function StepBack({ name, disabled, onPress }: StepBackProps) {
  const { colors, ink } = useTheme();
  return (
    <Pressable accessibilityLabel="Назад" disabled={disabled} onPress={onPress} style={styles.row}>
      <Chevron left size={18} color={colors.muted} />
      <Text style={[styles.words, ink.muted]}>Нагрузка · {name}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    ...inRow,
    minHeight: 44,
    marginVertical: -10,
    marginLeft: -5,
    alignSelf: 'flex-start',
    gap: 4,
  },
  words: { flexShrink: 1, ...face('semibold', 14) },
});
