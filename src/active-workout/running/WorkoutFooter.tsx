import { StyleSheet, View } from 'react-native';

import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { Button } from '@/foundation/ui/Button';
import { OutlineButton } from '@/workout-ui/WorkoutAtoms';

/** Ends the list of exercises. */
export function WorkoutFooter({ running }: { running: RunningWorkout }) {
  const { canEdit, wide, actions } = running;
  if (!canEdit) return null;
  return (
    <View style={styles.footer}>
      <Button
        kind="quiet"
        label="+ Добавить упражнение"
        onPress={actions.addExercise}
        style={wide && styles.left}
      />
      <OutlineButton label="Отменить тренировку" tone="danger" onPress={actions.confirmCancel} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 12, paddingTop: 4 },
  left: { alignSelf: 'flex-start', marginHorizontal: 4 },
});
