import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { useFavoriteChange } from '@/exercises/useFavoriteChange';
import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { OutlineButton } from '@/foundation/ui/OutlineButton';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useMayRemoveRecord } from '@/session/useMayRemoveRecord';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

interface ExerciseActionsProps {
  /** Null while nothing is open. */
  exerciseId: string | null;
  onClose: () => void;
  onProgress: (exerciseId: string) => void;
  onArchived: (exerciseId: string) => void;
}

/** What can be done with an exercise of the list besides picking it. */
export function ExerciseActionSheet({ exerciseId, ...answers }: ExerciseActionsProps) {
  const known = useWorkout(store => (exerciseId ? store.catalogById.get(exerciseId) : undefined));
  const open = known && !known.is_archived ? known : null;
  const { content, opening } = useLastContent(open, open?.id);
  if (!content) return null;
  return <ActionSheet key={opening} visible={open !== null} exercise={content} {...answers} />;
}

interface ActionSheetProps extends Omit<ExerciseActionsProps, 'exerciseId'> {
  /** False while it slides away. */
  visible: boolean;
  exercise: CatalogExercise;
}

/** The menu, and in its place the question that comes before archiving. */
function ActionSheet({ visible, exercise, onClose, onProgress, onArchived }: ActionSheetProps) {
  const { id, name, is_custom, is_own, author_id } = exercise;
  const isFavorite = useWorkout(({ favorites }) => favorites.ids.has(id));
  const changeFavorite = useFavoriteChange();
  const archiveExercise = useWorkout(store => store.archiveExercise);
  const isRemovable = useMayRemoveRecord(author_id);
  const canArchive = is_custom === true && is_own === true && isRemovable;
  const [archiving, setArchiving] = useState<Archiving | null>(null);

  async function archive() {
    setArchiving('saving');
    try {
      await archiveExercise(id);
      onArchived(id);
    } catch (failure) {
      setArchiving({ error: messageOf(failure, undefined, NOT_ARCHIVED) });
    }
  }
  const closeAnd = (action: () => void) => () => {
    onClose();
    action();
  };

  return (
    <Sheet
      visible={visible}
      title={name}
      onClose={() => {
        if (archiving !== 'saving') onClose();
      }}
    >
      {canArchive && archiving ? (
        <ArchiveQuestion state={archiving} onCancel={onClose} onConfirm={() => void archive()} />
      ) : (
        <View>
          <MenuRow
            icon="bookmark"
            label={isFavorite ? 'Убрать из избранного' : 'Добавить в избранное'}
            onPress={closeAnd(() => changeFavorite(id, !isFavorite))}
          />
          <MenuRow
            icon="progress"
            label="Прогресс в упражнении"
            onPress={closeAnd(() => onProgress(id))}
          />
          {canArchive && (
            <MenuRow
              icon="archive"
              label="В архив"
              danger
              separated
              onPress={() => setArchiving('asked')}
            />
          )}
        </View>
      )}
    </Sheet>
  );
}

type Archiving = 'asked' | 'saving' | { error: string };

const NOT_ARCHIVED = 'Не удалось убрать упражнение. Проверьте подключение и попробуйте ещё раз.';

interface ArchiveQuestionProps {
  state: Archiving;
  onCancel: () => void;
  onConfirm: () => void;
}

function ArchiveQuestion({ state, onCancel, onConfirm }: ArchiveQuestionProps) {
  const { ink } = useTheme();
  return (
    <View style={styles.archive}>
      <Text accessibilityRole="header" style={[styles.question, ink.text]}>
        Убрать упражнение из каталога?
      </Text>
      <Text style={[styles.note, ink.muted]}>{typo('В прошлых тренировках оно останется.')}</Text>
      {typeof state === 'object' && <ErrorText>{state.error}</ErrorText>}
      {state === 'saving' ? (
        <Text accessibilityLiveRegion="polite" style={[styles.saving, ink.muted]}>
          Сохраняем…
        </Text>
      ) : (
        <View style={styles.buttons}>
          <View style={styles.button}>
            <OutlineButton label="Отмена" onPress={onCancel} />
          </View>
          <View style={styles.button}>
            <OutlineButton label="В архив" tone="danger" onPress={onConfirm} />
          </View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  archive: { gap: 8 },
  question: face('bold', 17),
  note: face('regular', 14),
  saving: { minHeight: 48, paddingTop: 14, ...face('semibold', 15) },
  buttons: { flexDirection: 'row', gap: 10, paddingTop: 6 },
  button: { flex: 1 },
});
