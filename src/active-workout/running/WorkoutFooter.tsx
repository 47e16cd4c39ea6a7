import { StyleSheet, View } from 'react-native';

import { type RunningProps, servicesOf } from '@/active-workout/running/useRunningWorkout';
import { useStore } from '@/foundation/store/useStore';
import { Button } from '@/foundation/ui/Button';
import { OutlineButton } from '@/foundation/ui/OutlineButton';

/** Ends the list of exercises. */
export function WorkoutFooter({ running }: RunningProps) {
  const { actions } = servicesOf(running);
  const canEdit = useStore(running, now => now.canEdit);
  const wide = useStore(running, now => now.wide);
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
