import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { useFavoriteChange } from '@/exercises/useFavoriteChange';
import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { OutlineButton } from '@/foundation/ui/OutlineButton';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useShown } from '@/foundation/ui/sheet/useShown';
import { Text } from '@/foundation/ui/Text';
import type { CatalogExercise } from '@/records/workoutRecords';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

interface ExerciseActionsProps {
  exerciseId: string | null;
  onClose: () => void;
  onProgress: (exerciseId: string) => void;
  onArchived: (exerciseId: string) => void;
}

type Step = 'menu' | 'confirm' | 'saving' | 'error';

/** What can be done with an exercise of the list besides picking it. */
export function ExerciseActions({ exerciseId, onClose, ...calls }: ExerciseActionsProps) {
  const known = useWorkout(store => (exerciseId ? store.catalogById.get(exerciseId) : undefined));
  const exercise = known && !known.is_archived ? known : null;
  const { content, opening } = useShown(exercise, exercise?.id ?? null);
  const [saving, setSaving] = useState(false);
  return (
    <Sheet
      visible={exercise !== null}
      title={content?.name}
      onClose={() => {
        if (!saving) onClose();
      }}
    >
      {content && (
        <Actions
          key={opening}
          {...calls}
          exercise={content}
          onClose={onClose}
          onSaving={setSaving}
        />
      )}
    </Sheet>
  );
}

interface ActionsProps extends Omit<ExerciseActionsProps, 'exerciseId'> {
  exercise: CatalogExercise;
  onSaving: (saving: boolean) => void;
}

function Actions({ exercise, onClose, onProgress, onArchived, onSaving }: ActionsProps) {
  const { id } = exercise;
  const isFavorite = useWorkout(store => store.favorites.ids.has(id));
  const archiveExercise = useWorkout(store => store.archiveExercise);
  const changeFavorite = useFavoriteChange();
  const [step, setStep] = useState<Step>('menu');
  const isOwn = exercise.is_custom === true && exercise.is_own === true;

  async function archive() {
    setStep('saving');
    onSaving(true);
    try {
      await archiveExercise(id);
      onArchived(id);
    } catch {
      setStep('error');
    } finally {
      onSaving(false);
    }
  }

  if (isOwn && step !== 'menu') {
    return <Archive step={step} onCancel={onClose} onConfirm={() => void archive()} />;
  }
  return (
    <View>
      <MenuRow
        icon="bookmark"
        label={isFavorite ? 'Убрать из избранного' : 'Добавить в избранное'}
        onPress={() => {
          onClose();
          changeFavorite(id, !isFavorite);
        }}
      />
      <MenuRow
        icon="progress"
        label="Прогресс в упражнении"
        onPress={() => {
          onClose();
          onProgress(id);
        }}
      />
      {isOwn && (
        <MenuRow
          icon="archive"
          label="В архив"
          danger
          separated
          onPress={() => setStep('confirm')}
        />
      )}
    </View>
  );
}

interface ArchiveProps {
  step: Exclude<Step, 'menu'>;
  onCancel: () => void;
  onConfirm: () => void;
}

function Archive({ step, onCancel, onConfirm }: ArchiveProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.archive}>
      <Text accessibilityRole="header" style={[styles.question, { color: colors.text }]}>
        Убрать упражнение из каталога?
      </Text>
      <Text style={[styles.note, { color: colors.muted }]}>
        {typo('В прошлых тренировках оно останется.')}
      </Text>
      {step === 'error' && (
        <ErrorText>
          Не удалось убрать упражнение. Проверьте подключение и попробуйте ещё раз.
        </ErrorText>
      )}
      {step === 'saving' ? (
        <Text accessibilityLiveRegion="polite" style={[styles.saving, { color: colors.muted }]}>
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
  saving: {
    minHeight: 48,
    paddingTop: 14,
    ...face('semibold', 15),
  },
  buttons: { flexDirection: 'row', gap: 10, paddingTop: 6 },
  button: { flex: 1 },
});
