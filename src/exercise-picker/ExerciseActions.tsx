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
import { useShown } from '@/foundation/ui/sheet/useShown';
import { Text } from '@/foundation/ui/Text';
import { mayRemove } from '@/session/removal';
import { useVandelorix } from '@/session/useVandelorix';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

interface ExerciseActionsProps {
  exerciseId: string | null;
  onClose: () => void;
  onProgress: (exerciseId: string) => void;
  onArchived: (exerciseId: string) => void;
}

type Step = 'menu' | 'confirm' | 'saving' | { error: string };

const NOT_ARCHIVED = 'Не удалось убрать упражнение. Проверьте подключение и попробуйте ещё раз.';

/** What can be done with an exercise of the list besides picking it. */
export function ExerciseActions({
  exerciseId,
  onClose,
  onProgress,
  onArchived,
}: ExerciseActionsProps) {
  const known = useWorkout(store => (exerciseId ? store.catalogById.get(exerciseId) : undefined));
  const isShown = known !== undefined && !known.is_archived;
  const { content: exercise, opening } = useShown(
    isShown ? known : null,
    isShown ? known.id : null,
  );
  const isFavorite = useWorkout(({ favorites }) => favorites.ids.has(exercise?.id ?? ''));
  const archiveExercise = useWorkout(store => store.archiveExercise);
  const changeFavorite = useFavoriteChange();
  // Each opening begins with the menu.
  const [last, setLast] = useState<{ opening: number; step: Step }>();
  const step = last?.opening === opening ? last.step : 'menu';
  const go = (next: Step) => setLast({ opening, step: next });
  const profile = useVandelorix(session => session.selectedProfile);
  const account = useVandelorix(({ session }) => session?.user.id);
  const { id = '', is_custom, is_own, author_id } = exercise ?? {};
  const canArchive =
    is_custom === true && is_own === true && mayRemove(profile, account, author_id);

  async function archive() {
    go('saving');
    try {
      await archiveExercise(id);
      onArchived(id);
    } catch (failure) {
      go({ error: messageOf(failure, undefined, NOT_ARCHIVED) });
    }
  }

  return (
    <Sheet
      visible={isShown}
      title={exercise?.name}
      onClose={() => {
        if (step !== 'saving') onClose();
      }}
    >
      {canArchive && step !== 'menu' ? (
        <Archive step={step} onCancel={onClose} onConfirm={() => void archive()} />
      ) : (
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
          {canArchive && (
            <MenuRow
              icon="archive"
              label="В архив"
              danger
              separated
              onPress={() => go('confirm')}
            />
          )}
        </View>
      )}
    </Sheet>
  );
}

interface ArchiveProps {
  step: Exclude<Step, 'menu'>;
  onCancel: () => void;
  onConfirm: () => void;
}

function Archive({ step, onCancel, onConfirm }: ArchiveProps) {
  const { ink } = useTheme();
  return (
    <View style={styles.archive}>
      <Text accessibilityRole="header" style={[styles.question, ink.text]}>
        Убрать упражнение из каталога?
      </Text>
      <Text style={[styles.note, ink.muted]}>{typo('В прошлых тренировках оно останется.')}</Text>
      {typeof step === 'object' && <ErrorText>{step.error}</ErrorText>}
      {step === 'saving' ? (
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
