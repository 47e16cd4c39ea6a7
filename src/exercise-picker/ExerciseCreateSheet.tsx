import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { RadioChips } from '@/exercise-picker/filters/RadioChips';
import {
  emptyForm,
  EQUIPMENT,
  type ExerciseForm,
  KINDS,
  MUSCLES,
  newExercise,
  primaryMuscle,
} from '@/exercise-picker/newExercise';
import { isCardio } from '@/foundation/language/exerciseWords';
import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Overline } from '@/foundation/ui/Overline';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useIsStillOpen } from '@/foundation/ui/sheet/useIsStillOpen';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useIsOwnDiary } from '@/session/useDiaries';

interface ExerciseCreateSheetProps {
  visible: boolean;
  initialName: string;
  onClose: () => void;
  onCreated: (exercise: CatalogExercise) => void;
}

const NO_ANSWER =
  'Упражнение не сохранено. Своё упражнение можно создать только при подключении к интернету.';

/** Asks for an exercise that the catalogue lacks. The server must answer: nothing is kept for later. */
export function ExerciseCreateSheet({
  visible,
  initialName,
  onClose,
  onCreated,
}: ExerciseCreateSheetProps) {
  const [saving, setSaving] = useState(false);
  const { content, opening } = useLastContent(
    visible ? initialName : null,
    visible ? initialName : null,
  );
  const createExercise = useWorkout(store => store.createExercise);
  const isSameOpening = useIsStillOpen(visible);

  /** Goes on when the sheet is closed meanwhile, so that the exercise is picked all the same. */
  async function save(form: ExerciseForm): Promise<string> {
    const payload = newExercise(form);
    if (!payload || saving) return '';
    setSaving(true);
    try {
      onCreated(await createExercise(payload));
      if (isSameOpening()) onClose();
      return '';
    } catch (failure) {
      return messageOf(failure, undefined, NO_ANSWER);
    } finally {
      setSaving(false);
    }
  }

  return (
    <OpenSheet
      key={opening}
      visible={visible}
      initialName={content ?? ''}
      saving={saving}
      onSave={save}
      onClose={onClose}
    />
  );
}

interface OpenSheetProps extends Omit<ExerciseCreateSheetProps, 'onCreated'> {
  saving: boolean;
  /** Answers what went wrong. */
  onSave: (form: ExerciseForm) => Promise<string>;
}

function OpenSheet({ visible, initialName, saving, onSave, onClose }: OpenSheetProps) {
  const { ink, lines } = useTheme();
  const isOwn = useIsOwnDiary();
  const [form, setForm] = useState(() => emptyForm(initialName));
  const [error, setError] = useState('');
  const change = (part: Partial<ExerciseForm>) => setForm(now => ({ ...now, ...part }));

  async function save() {
    setError('');
    setError(await onSave(form));
  }

  const ready = primaryMuscle(form) ? 'Создать и выбрать' : 'Выберите мышцу';
  return (
    <Sheet
      visible={visible}
      title="Своё упражнение"
      onClose={onClose}
      footer={
        <>
          <ErrorText style={styles.error}>{error}</ErrorText>
          <PrimaryPill
            label={saving ? 'Сохранение…' : ready}
            disabled={saving || newExercise(form) === null}
            onPress={() => void save()}
          />
        </>
      }
    >
      <Text style={[styles.note, ink.faint]}>
        {typo(
          isOwn
            ? 'Будет видно только в вашем дневнике и у вашего тренера.'
            : 'Будет видно только в дневнике спортсмена.',
        )}
      </Text>
      <View style={styles.field}>
        <Overline>Название</Overline>
        <TextField
          value={form.name}
          onChangeText={name => change({ name })}
          placeholder="Название упражнения"
          accessibilityLabel="Название"
          maxLength={MAX_LENGTH.title}
          autoFocus={initialName.trim() === ''}
          style={[styles.input, { borderWidth: lines.hairline }]}
        />
      </View>
      <RadioChips
        label="Что записываем"
        options={KINDS}
        value={form.kind}
        onChange={kind =>
          change({ kind, equipment: KINDS.find(({ id }) => id === kind)?.equipment })
        }
      />
      {!isCardio(form.kind) && (
        <RadioChips
          label="Основная мышца"
          options={MUSCLES}
          value={form.muscle}
          onChange={muscle => change({ muscle })}
        />
      )}
      <RadioChips
        label="Оборудование"
        options={EQUIPMENT}
        value={form.equipment}
        onChange={equipment => change({ equipment })}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  note: face('regular', 13),
  field: { gap: 8, paddingTop: 4 },
  input: { minHeight: 46, fontFamily: fonts.regular },
  error: { paddingBottom: 10, ...face('semibold', 13) },
});
