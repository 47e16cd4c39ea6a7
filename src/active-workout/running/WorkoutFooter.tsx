import { Pressable, StyleSheet, View } from 'react-native';

import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useTouchSize } from '@/foundation/settings/useA11y';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { OutlineButton } from '@/workout-ui/WorkoutAtoms';

/** Ends the list of exercises. */
export function WorkoutFooter({ running }: { running: RunningWorkout }) {
  const { canEdit, wide, actions } = running;
  const { colors } = useTheme();
  const minHeight = useTouchSize(48);
  if (!canEdit) return null;
  return (
    <View style={styles.footer}>
      <Pressable
        accessibilityRole="button"
        onPress={actions.addExercise}
        style={({ pressed }) => [
          styles.add,
          { minHeight },
          wide && styles.left,
          pressed && styles.pressed,
        ]}
      >
        <Text style={[styles.label, !wide && styles.centred, { color: colors.text }]}>
          + Добавить упражнение
        </Text>
      </Pressable>
      <OutlineButton label="Отменить тренировку" tone="danger" onPress={actions.confirmCancel} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 12, paddingTop: 4 },
  add: { justifyContent: 'center', alignItems: 'center' },
  left: { alignItems: 'flex-start', paddingHorizontal: 4 },
  label: { fontFamily: fonts.bold, fontSize: 16, lineHeight: 22 },
  centred: { textAlign: 'center' },
  pressed: { opacity: 0.6 },
});
