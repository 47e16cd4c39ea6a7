/*
 * Shows one exercise of the running sample in full and the others as rows; a press on a row makes
 * it the full one. Edits of sets go through the actions of useSampleWorkout under the chosen id.
 * The rest row and the buttons at the bottom are fixed samples with empty handlers.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import {
  LargeExercise,
  LargeExerciseRow,
  LargeNext,
  LargePrimary,
  LargeRestRow,
} from '@/active-workout/large/LargeWorkout';
import { runningWorkout } from '@/samples/cards/sampleWorkouts';
import { useSampleWorkout } from '@/samples/cards/useSampleWorkout';

const none = () => undefined;

/** A workout in large letters. */
export function SampleLarge() {
  const { views, actions } = useSampleWorkout(runningWorkout);
  // Has to be the id of an entry in the sample, or nothing is found below and the page stays
  // blank.
  const [chosen, setChosen] = useState('running');
  // The function itself is passed, so React reads the clock on mount and the rest keeps its start
  // through later renders.
  const [now] = useState(Date.now);
  const shown = views.find(view => view.local.id === chosen);
  if (!shown) return null;
  // Keying LargeExercise by the chosen id remounts it on a change, so no local state passes from
  // one exercise to another.
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <LargeExercise
        key={chosen}
        view={shown}
        position={views.indexOf(shown) + 1}
        count={views.length}
        editable
        replaced={shown.local.replaces}
        onUpdateSet={(setId, patch) => actions.update(chosen, setId, patch)}
        onToggleSet={setId => actions.toggle(chosen, setId)}
        onAddSet={() => actions.add(chosen)}
        onTechnique={none}
        onMenu={none}
      />
      {views
        .filter(view => view !== shown)
        .map(view => (
          <LargeExerciseRow
            key={view.local.id}
            view={view}
            onPress={() => setChosen(view.local.id)}
          />
        ))}
      <LargeRestRow startedAt={now} lo={90} onExtend={none} onStop={none} />
      <LargePrimary label="Записать подход" detail="85 кг × 8" disabled={false} onPress={none} />
      <LargePrimary label="Записать подход" disabled onPress={none} />
      <LargeNext label="Дальше: Приседания" accessibilityLabel="Дальше" onPress={none} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ page: { gap: 12, padding: 16 } });
