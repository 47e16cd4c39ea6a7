import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { NBSP, typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { useRowDivider } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { describeSets } from '@/more/share/shareLinks';
import type { SharePreview } from '@/records/operationTypes';
import type { TemplateExerciseLine } from '@/records/templateTypes';
import { setCountText } from '@/sets/setFills';
import { supersetNumbers } from '@/training-data/library/templateResolution';
import { intensityLabels } from '@/training-data/trainingMath';
import { supersetLetter } from '@/training-data/workout/supersets';
import { ExerciseFigure } from '@/workout-ui/ExerciseFigure';

/** What a link holds. */
export function Preview({ value }: { value: SharePreview }) {
  const { ink } = useTheme();
  const { name, note, exercises = [] } = value;
  const numbers = supersetNumbers(exercises.flatMap(line => line.superset_group ?? []));
  const sets = exercises.reduce((sum, exercise) => sum + (exercise.sets?.length ?? 0), 0);
  return (
    <View style={styles.preview}>
      <View>
        <Text accessibilityRole="header" style={[styles.title, ink.text]}>
          {typo(name)}
        </Text>
        <Text style={[styles.count, ink.muted]}>
          {typo(setCountText(exercises.length, sets).join(' · '))}
        </Text>
      </View>
      <Group>
        {exercises.map((exercise, index) => (
          <SharedExercise
            key={index}
            line={exercise}
            superset={numbers.get(exercise.superset_group ?? NaN)}
            divider={index > 0}
          />
        ))}
      </Group>
      {note ? (
        <View>
          <GroupTitle>Заметка к тренировке</GroupTitle>
          <Text style={[styles.note, ink.text]}>{note}</Text>
        </View>
      ) : null}
    </View>
  );
}

interface SharedExerciseProps {
  line: TemplateExerciseLine;
  /** The number of its superset, from 1. */
  superset: number | undefined;
  divider: boolean;
}

function SharedExercise({ line, superset, divider }: SharedExerciseProps) {
  const { ink } = useTheme();
  const top = useRowDivider();
  const exercise = useWorkout(store => store.catalogById.get(line.exercise_id));
  const { intensity_level: intensity } = line;
  const facts = [
    superset && `Суперсет${NBSP}${supersetLetter(superset - 1)}`,
    describeSets(line.sets ?? []),
    intensity && intensityLabels[intensity],
  ];
  return (
    <View style={[styles.exercise, divider && top]}>
      <View style={styles.figure}>
        {exercise && <ExerciseFigure exercise={exercise} height={52} />}
      </View>
      <View style={styles.words}>
        <Text style={[styles.name, ink.text]}>
          {typo(exercise?.name ?? line.exercise_slug ?? 'Упражнение')}
        </Text>
        <Text style={[styles.facts, ink.muted]}>{facts.filter(Boolean).join(' · ')}</Text>
        {line.note ? <Text style={[styles.facts, ink.text]}>{line.note}</Text> : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  preview: { gap: 12 },
  title: face('heavy', 24),
  count: { paddingTop: 2, ...face('regular', 15) },
  exercise: { ...inRow, paddingHorizontal: 14, paddingVertical: 10, gap: 12 },
  // The names stand in one line, whatever the width of a figure.
  figure: { minWidth: 34, alignItems: 'center' },
  words: { flex: 1, gap: 2 },
  name: face('bold', 15),
  facts: face('regular', 13),
  note: face('regular', 15, 22),
});
