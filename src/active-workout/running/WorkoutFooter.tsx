import { StyleSheet, View } from 'react-native';

import type { RunningStore, RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useFacts } from '@/foundation/store/useFacts';
import { Button } from '@/foundation/ui/Button';
import { OutlineButton } from '@/foundation/ui/OutlineButton';

/** Ends the list of exercises. */
export function WorkoutFooter({ running }: { running: RunningStore }) {
  const { canEdit, wide, actions } = useFacts(running, partsOf);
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

const partsOf = ({ canEdit, wide, actions }: RunningWorkout) => ({ canEdit, wide, actions });

const styles = StyleSheet.create({
  footer: { gap: 12, paddingTop: 4 },
  left: { alignSelf: 'flex-start', marginHorizontal: 4 },
});
