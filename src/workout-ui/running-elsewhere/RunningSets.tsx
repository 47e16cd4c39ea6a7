import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import type { WorkoutDetail } from '@/records/workoutRecords';
import { setLine } from '@/workout-ui/running-elsewhere/runningCardTexts';

/** What the other phone has recorded so far. */
export function RunningSets({ detail }: { detail: WorkoutDetail | undefined }) {
  const { ink } = useTheme();
  const catalogById = useWorkout(store => store.catalogById);
  if (!detail) {
    return <Text style={[styles.set, ink.muted]}>{typo('Подходы ещё не загрузились')}</Text>;
  }
  return (
    <View style={styles.exercises}>
      {detail.exercises?.map(({ id, exercise_id: exerciseId, sets }) => (
        <View key={id}>
          <Text style={[styles.name, ink.text]}>
            {catalogById.get(exerciseId)?.name ?? 'Упражнение'}
          </Text>
          {sets?.map((set, index) => (
            <Text key={set.id} style={[styles.set, set.completed_at ? ink.text : ink.muted]}>
              {setLine(set, index)}
            </Text>
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  exercises: { gap: 10 },
  name: face('bold', 14),
  set: { ...face('regular', 14), fontVariant: ['tabular-nums'] },
});
