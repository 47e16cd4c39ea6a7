import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceCard } from '@/foundation/ui/ChoiceCard';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { MainButton } from '@/foundation/ui/MainButton';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { muscleLine } from '@/training-data/workout/cardTexts';

interface JoinPickerProps {
  candidates: LocalWorkoutExercise[];
  catalog: ReadonlyMap<string, CatalogExercise>;
  /** Chosen from the start, and marked with `nextWord`. */
  nextId: string | null;
  nextWord?: string;
  /** Shown on the chosen row: the place it would get. */
  tags: string;
  action: string;
  onPick: (entryId: string) => void;
}

/** Chooses the exercise to join a superset. */
export function JoinPicker({
  candidates,
  catalog,
  nextId,
  nextWord = 'следующее',
  tags,
  action,
  onPick,
}: JoinPickerProps) {
  const [chosenId, setChosenId] = useState(
    () => (candidates.find(entry => entry.id === nextId) ?? candidates[0])?.id ?? null,
  );
  return (
    <View style={styles.picker}>
      <View accessibilityRole="radiogroup" style={styles.rows}>
        {candidates.map(entry => {
          const exercise = catalog.get(entry.exercise_id);
          const muscles = muscleLine(exercise)?.toLowerCase();
          return (
            <PickerRow
              key={entry.id}
              name={exercise?.name ?? 'Упражнение'}
              note={[entry.id === nextId && nextWord, muscles].filter(Boolean).join(' · ')}
              tags={tags}
              chosen={entry.id === chosenId}
              onPress={() => setChosenId(entry.id)}
            />
          );
        })}
      </View>
      <MainButton
        label={action}
        disabled={chosenId === null}
        onPress={() => {
          if (chosenId !== null) onPick(chosenId);
        }}
      />
    </View>
  );
}

interface PickerRowProps {
  name: string;
  note: string;
  tags: string;
  chosen: boolean;
  onPress: () => void;
}

function PickerRow({ name, note, tags, chosen, onPress }: PickerRowProps) {
  const { ink } = useTheme();
  const crowded = useIsCrowded();
  const enlarged = useTextScale() > 1;
  const place = chosen && <Text style={[styles.tags, ink.text]}>{tags}</Text>;
  return (
    <ChoiceCard
      on={chosen}
      label={note ? `${name}, ${note}` : name}
      minHeight={56}
      onPress={onPress}
    >
      <ChoiceMark on={chosen} form="dot" size={20} />
      <View style={styles.words}>
        <Text numberOfLines={crowded ? undefined : 2} style={[styles.name, ink.text]}>
          {typo(name)}
        </Text>
        {note ? (
          <Text numberOfLines={enlarged ? undefined : 1} style={[styles.note, ink.muted]}>
            {note}
          </Text>
        ) : null}
        {crowded && place}
      </View>
      {!crowded && place}
    </ChoiceCard>
  );
}

const styles = StyleSheet.create({
  picker: { gap: 16, paddingBottom: 4 },
  rows: { gap: 8 },
  words: { flex: 1, gap: 2 },
  name: face('semibold', 15),
  note: face('regular', 13),
  tags: face('heavy', 14),
});
