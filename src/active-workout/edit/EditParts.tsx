/*
 * Small pieces that the phone and the two-pane editor both place around their exercises: a
 * connection note, a note for an empty workout and the buttons below the list. They keep no state;
 * what shows depends on the connection and on the editor passed in.
 */
import { StyleSheet, View } from 'react-native';

import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import { EmptyExerciseList } from '@/active-workout/running/WorkoutNotes';
import { useOffline } from '@/engine/useOffline';
import { typo } from '@/foundation/language/russian';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

export function OfflineNote() {
  const text = useWorkoutStyles();
  const offline = useOffline();
  // The hooks above run before this return, since React needs the same hooks in the same order on
  // every render.
  if (!offline) return null;
  return (
    <Text accessibilityLiveRegion="polite" style={[text.muted, styles.words]}>
      {typo('Нет связи. Изменения отправятся, когда появится связь')}
    </Text>
  );
}

export function EmptyWorkoutNote() {
  return <EmptyExerciseList text="Добавьте упражнения и подходы, которые сделали в этот день." />;
}

/** What stands under the exercises. */
export function EditFooter({ editor }: { editor: WorkoutEditor }) {
  const { colors } = useTheme();
  // A workout that may not be edited gets no buttons at all. A new one can take exercises but has
  // no delete button.
  if (!editor.canEdit) return null;
  return (
    <View style={styles.actions}>
      <Button
        kind="quiet"
        label="+ Добавить упражнение"
        spoken="Добавить упражнение"
        onPress={editor.addExercises}
      />
      {!editor.isNew && (
        <View style={[styles.last, { borderTopColor: colors.border }]}>
          <Button kind="quiet" danger label="Удалить тренировку" onPress={editor.askDelete} />
        </View>
      )}
    </View>
  );
}

/**
 * The actions align to the start, so the last block stretches itself to draw its border across the
 * full width.
 */
const styles = StyleSheet.create({
  words: { lineHeight: 20 },
  actions: { alignItems: 'flex-start', gap: 8 },
  last: { alignSelf: 'stretch', alignItems: 'flex-start', paddingTop: 8, borderTopWidth: 1 },
});
