import { Pressable, StyleSheet } from 'react-native';

import { LargeText } from '@/active-workout/large/LargeText';
import { useTheme } from '@/foundation/theme/useTheme';

interface LargeFooterProps {
  onAdd: () => void;
  onCancel: () => void;
}

/** Ends the list of exercises. */
export function LargeFooter({ onAdd, onCancel }: LargeFooterProps) {
  const { colors } = useTheme();
  return (
    <>
      <Pressable
        accessibilityRole="button"
        onPress={onAdd}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <LargeText size={24} style={styles.centred}>
          + Добавить упражнение
        </LargeText>
      </Pressable>
      <Pressable
        accessibilityRole="button"
        onPress={onCancel}
        style={({ pressed }) => [
          styles.button,
          styles.outlined,
          { borderColor: colors.border },
          pressed && styles.pressed,
        ]}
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
  pressed: { opacity: 0.6 },
});
