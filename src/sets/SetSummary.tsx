import { StyleSheet, View } from 'react-native';

import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import type { CatalogExercise } from '@/records/workoutRecords';
import { ExpandFigureButton } from '@/sets/ExpandFigureButton';
import { setCountText } from '@/sets/setFills';
import { ExerciseFigure } from '@/workout-ui/ExerciseFigure';

const SHOWN_FIGURES = 4;

interface SetSummaryProps {
  exercises: readonly (CatalogExercise | null | undefined)[];
  sets: number;
  figuresOnly?: boolean;
  onOpenLoad?: () => void;
}

/** The first exercises of a template, and how much it holds. */
export function SetSummary({ exercises, sets, figuresOnly = false, onOpenLoad }: SetSummaryProps) {
  const { ink } = useTheme();
  const [exerciseCount, setCount] = setCountText(exercises.length, sets);
  const row = (
    <View style={[styles.figures, onOpenLoad && styles.besideBadge]}>
      {exercises
        .slice(0, SHOWN_FIGURES)
        .map((exercise, index) =>
          exercise ? <ExerciseFigure key={index} exercise={exercise} height={52} /> : null,
        )}
    </View>
  );
  const figures = onOpenLoad ? (
    <ExpandFigureButton compact label="Открыть нагрузку набора" onPress={onOpenLoad}>
      {row}
    </ExpandFigureButton>
  ) : (
    row
  );
  if (figuresOnly) return figures;
  return (
    <View style={styles.summary}>
      {figures}
      <View>
        <Text style={[styles.exerciseCount, ink.text]}>{exerciseCount}</Text>
        <Text style={[styles.setCount, ink.muted]}>{setCount}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { ...inRow, flexWrap: 'wrap', gap: 14 },
  figures: { flexDirection: 'row', gap: 8 },
  // The badge would hide the legs of the last figure.
  besideBadge: { paddingRight: 22 },
  exerciseCount: face('bold', 15),
  setCount: face('regular', 14),
});
