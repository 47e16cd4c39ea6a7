import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { withUnit } from '@/foundation/language/russian';
import { useStore } from '@/foundation/store/useStore';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Over } from '@/foundation/ui/Over';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { PlannedExercise } from '@/plan/editor/exercises/PlannedExercise';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';
import type { LastTime } from '@/training-data/lastTimes';
import { estimateMinutes } from '@/training-data/planEntries';
import { unitMembers, workoutUnits } from '@/training-data/workout/supersets';

interface PlanExercisesProps {
  editor: PlanEditor;
  times: ReadonlyMap<string, LastTime>;
  locked: boolean;
  /** The exercises for which an edited template stores weights; absent for a plan, which has them all. */
  weighted?: ReadonlySet<string>;
}

export function PlanExercises({ editor, times, locked, weighted }: PlanExercisesProps) {
  const { store, actions } = editor;
  const exercises = useStore(store, ({ plan }) => plan.exercises);
  const own = useStore(store, ({ plan }) => plan.own);
  const saved = useStore(store, ({ held }) => held !== null);
  const units = workoutUnits({ exercises: [...exercises] }).map(unitMembers);
  return (
    <>
      <Heading editor={editor} />
      {exercises.map(entry => (
        <PlannedExercise
          key={entry.id}
          entry={entry}
          own={own[entry.id]}
          saved={saved}
          lastTime={times.get(entry.exercise_id)}
          first={units[0]?.includes(entry)}
          last={units.at(-1)?.includes(entry)}
          locked={locked}
          noWeight={weighted?.has(entry.exercise_id) === false}
          actions={actions}
        />
      ))}
    </>
  );
}

/** How many exercises there are, and how long they will take. */
function Heading({ editor }: { editor: PlanEditor }) {
  const { ink } = useTheme();
  const exercises = useStore(editor.store, ({ plan }) => plan.exercises);
  const catalogById = useWorkout(store => store.catalogById);
  return (
    <View style={styles.heading}>
      <Over>{`УПРАЖНЕНИЯ · ${exercises.length}`}</Over>
      {exercises.length > 0 && (
        <Text style={[styles.minutes, tabular, ink.muted]}>
          ~{withUnit(estimateMinutes(exercises, catalogById), 'мин')}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { ...inRow, paddingTop: 8, justifyContent: 'space-between', gap: 8 },
  minutes: face('semibold', 13),
});
