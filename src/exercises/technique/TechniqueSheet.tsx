import { StyleSheet } from 'react-native';

import { ExerciseBookmark } from '@/exercises/ExerciseBookmark';
import { ExerciseMuscles } from '@/exercises/ExerciseMuscles';
import { NoteSection } from '@/exercises/technique/NoteSection';
import { TechniqueGuide } from '@/exercises/technique/TechniqueGuide';
import { useExerciseNote } from '@/exercises/technique/useExerciseNote';
import { useNoteDraft } from '@/exercises/technique/useNoteDraft';
import { equipmentText } from '@/foundation/language/exerciseWords';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';

interface TechniqueSheetProps {
  /** The sheet is open while it is set. */
  exercise: CatalogExercise | null;
  onClose: () => void;
  /** Opens the exercise's own page; without it the sheet has no link to it. */
  onProgress?: (exercise: CatalogExercise) => void;
  showFavorite?: boolean;
}

/** How an exercise is done, and the user's own note on it. */
export function TechniqueSheet({ exercise, ...props }: TechniqueSheetProps) {
  const { content, opening } = useLastContent(exercise, exercise?.id);
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  if (!content) return null;
  // A note being typed belongs to one diary and one exercise.
  const key = `${opening} ${diaryId}`;
  return <OpenSheet key={key} {...props} exercise={content} visible={exercise !== null} />;
}

interface OpenSheetProps extends TechniqueSheetProps {
  exercise: CatalogExercise;
  visible: boolean;
}

function OpenSheet({ exercise, visible, onClose, onProgress, showFavorite }: OpenSheetProps) {
  const note = useExerciseNote(exercise.id);
  const draft = useNoteDraft(note);
  const subtitle = [exercise.is_custom && 'Своё упражнение', equipmentText(exercise)];

  function close() {
    draft.flush();
    onClose();
  }

  return (
    <Sheet
      visible={visible}
      title={exercise.name}
      subtitle={subtitle.filter(Boolean).join(' · ')}
      headerAction={showFavorite && <ExerciseBookmark exerciseId={exercise.id} />}
      onClose={close}
    >
      <ExerciseMuscles exercise={exercise} />
      <TechniqueGuide exercise={exercise} />
      <NoteSection note={note} field={draft.field} isCustom={exercise.is_custom ?? false} />
      {onProgress && (
        <ProgressLink
          onPress={() => {
            close();
            onProgress(exercise);
          }}
        />
      )}
    </Sheet>
  );
}

function ProgressLink({ onPress }: { onPress: () => void }) {
  const { colors, ink } = useTheme();
  return (
    <Pressable accessibilityRole="link" onPress={onPress} style={styles.link}>
      <Text style={[styles.linkText, ink.text]}>Прогресс в упражнении</Text>
      <Chevron size={18} color={colors.text} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { ...inRow, minHeight: 48, marginTop: 4, justifyContent: 'space-between', gap: 12 },
  linkText: { flexShrink: 1, ...face('bold', 15) },
});
