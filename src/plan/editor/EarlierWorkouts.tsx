import { StyleSheet, View } from 'react-native';

import { dateOf, longDay, workoutDayKey } from '@/foundation/language/days';
import { exercisesWord } from '@/foundation/language/russian';
import { useStore } from '@/foundation/store/useStore';
import { Button } from '@/foundation/ui/Button';
import { Row } from '@/foundation/ui/Row';
import { confirmAction } from '@/foundation/ui/sheet/confirmActionService';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';

interface EarlierWorkoutsProps {
  editor: PlanEditor;
  /** Newest first. */
  recent: readonly WorkoutListItem[];
}

/** Offers to plan an earlier workout again. */
export function RepeatWorkoutButtons({ editor, recent }: EarlierWorkoutsProps) {
  const [newest, ...others] = recent;
  if (!newest) return null;
  return (
    <View style={styles.ways}>
      <Button
        kind="outlined"
        label={`Повторить прошлую (${dateOf(workoutDayKey(newest))})`}
        onPress={() => askToRepeat(editor, newest.id)}
      />
      {others.length > 0 && (
        <Button
          kind="quiet"
          size="small"
          label="Выбрать другую прошлую…"
          onPress={() => editor.actions.openSheet({ type: 'past' })}
        />
      )}
    </View>
  );
}

export function EarlierWorkoutsSheet({ editor, recent }: EarlierWorkoutsProps) {
  const visible = useStore(editor.store, ({ sheet }) => sheet?.type === 'past');
  return (
    <Sheet visible={visible} title="Прошлые тренировки" onClose={editor.actions.closeSheet}>
      <View>
        {recent.map((workout, index) => (
          <Row
            key={workout.id}
            divider={index > 0}
            title={summaryTitle(workout)}
            hint={factsOf(workout)}
            onPress={() => askToRepeat(editor, workout.id)}
          />
        ))}
      </View>
    </Sheet>
  );
}

function factsOf(workout: WorkoutListItem): string {
  const day = longDay(workoutDayKey(workout), true);
  const count = workout.exercise_count;
  return count > 0 ? `${day} · ${exercisesWord(count)}` : day;
}

function askToRepeat({ store, actions }: PlanEditor, workoutId: string) {
  const fill = () => void actions.fillFrom(workoutId);
  actions.closeSheet();
  if (store.get().plan.exercises.length === 0) {
    fill();
    return;
  }
  const message = 'Список соберётся заново из прошлой тренировки.';
  confirmAction('Заменить упражнения?', 'Заменить', fill, message);
}

const styles = StyleSheet.create({ ways: { gap: 8 } });
