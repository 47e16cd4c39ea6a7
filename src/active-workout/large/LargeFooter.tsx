import { StyleSheet } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';

interface LargeFooterProps {
  onAdd: () => void;
  onCancel: () => void;
}

/** Ends the list of exercises. */
export function LargeFooter({ onAdd, onCancel }: LargeFooterProps) {
  const { colors } = useTheme();
  return (
    <>
      <Pressable onPress={onAdd} style={styles.button}>
        <LargeText size={24} style={styles.centred}>
          + Добавить упражнение
        </LargeText>
      </Pressable>
      <Pressable
        onPress={onCancel}
        style={[styles.button, styles.outlined, { borderColor: colors.border }]}
      >
        <LargeText size={22} color={colors.worse} style={styles.centred}>
          Отменить тренировку
        </LargeText>
      </Pressable>
    </>
  );
}

const styles = StyleSheet.create({
  button: { minHeight: 56, paddingHorizontal: 16, alignItems: 'center', justifyContent: 'center' },
  outlined: { borderWidth: 1, borderRadius: 28 },
  centred: { textAlign: 'center' },
});
