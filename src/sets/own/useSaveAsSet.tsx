import { useRouter } from 'expo-router';
import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { truncate, MAX_LENGTH } from '@/foundation/language/maxLength';
import { exercisesWord, supersetCountText, typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { InfoGlyph } from '@/foundation/ui/icons/Glyphs';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import type { TemplatePayload } from '@/records/templateTypes';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { NameField } from '@/sets/own/NameField';
import { useOwnSets } from '@/sets/own/useOwnSets';
import {
  excessExerciseCount,
  MAX_TEMPLATE_EXERCISES,
  payloadSummary,
  setPayloadFrom,
} from '@/sets/templateRecords';
import { MAX_SETS } from '@/training-data/planEntries';
import { isWarmup } from '@/training-data/workout/localWorkout';

type Entries = readonly LocalWorkoutExercise[];

interface SaveRequest {
  exercises: Entries;
  name: string;
  /** Where the exercises come from, for the subtitle. */
  origin: string;
  onSaved?: () => void;
}

/** Makes a new own template of the exercises of a workout or a plan; the caller draws `element`. */
export function useSaveAsSet() {
  const { colors } = useTheme();
  const canEdit = useWorkout(store => store.canEdit);
  const catalogById = useWorkout(store => store.catalogById);
  const own = useOwnSets(useWorkout(store => store.templates));
  const router = useRouter();
  const [request, setRequest] = useState<SaveRequest | null>(null);
  const [name, setName] = useState('');
  const { content: shown } = useLastContent(request);
  const payload = shown && setPayloadFrom(name || shown.name, shown.exercises, catalogById);

  const canSave = (exercises: Entries) =>
    canEdit && exercises.some(exercise => exercise.sets.some(set => !isWarmup(set)));
  function open(exercises: Entries, suggested: string, origin: string, onSaved?: () => void) {
    const short = truncate(suggested.trim(), MAX_LENGTH.title).trim();
    setName(short);
    setRequest({ exercises, name: short, origin, onSaved });
  }
  function save() {
    // A second tap can still hit the button while the closed sheet slides away.
    if (!request || !payload?.name || payload.exercises.length === 0) return;
    own.save(payload, catalogById);
    setRequest(null);
    request.onSaved?.();
    // The library says that it was saved, and shows it.
    router.push('/sets');
  }

  const element = (
    <Sheet
      visible={request !== null}
      title="Новый набор"
      subtitle={shown && payload ? subtitleOf(payload, shown.origin) : undefined}
      onClose={() => setRequest(null)}
      footer={<PrimaryPill label="Сохранить набор" disabled={name.trim() === ''} onPress={save} />}
    >
      <NameField value={name} onChange={setName} onSubmit={save} />
      <ErrorText>{shown && leftOut(shown.exercises)}</ErrorText>
      <View style={styles.notes}>
        <Note icon={<CheckIcon size={16} color={colors.done} />}>
          Сохраним упражнения, суперсеты, подходы, повторы, отдых и интенсивность.
        </Note>
        <Note icon={<InfoGlyph size={18} />}>
          Веса не сохраняем: в наборе они считаются от вашего 1ПМ.
        </Note>
      </View>
    </Sheet>
  );
  return { canSave, open, element };
}

/** What a template has no room for, or an empty text. */
function leftOut(exercises: Entries): string {
  const tooMany = excessExerciseCount(exercises);
  const isTooLong = exercises.some(
    ({ sets }) => sets.filter(set => !isWarmup(set)).length > MAX_SETS,
  );
  return [
    tooMany > 0 &&
      `В набор войдут только первые ${exercisesWord(MAX_TEMPLATE_EXERCISES)} из ${MAX_TEMPLATE_EXERCISES + tooMany}.`,
    isTooLong && `В каждом упражнении сохраним не больше ${MAX_SETS} подходов.`,
  ]
    .filter(Boolean)
    .join(' ');
}

function subtitleOf(payload: TemplatePayload, origin: string): string {
  const { exercises, supersets } = payloadSummary(payload);
  return `${setCountLine(exercises, supersets)} · ${origin}`;
}

/** "5 упражнений · 2 суперсета" */
export const setCountLine = (exercises: number, supersets: number): string =>
  exercisesWord(exercises) + (supersets > 0 ? ` · ${supersetCountText(supersets)}` : '');

function Note({ icon, children }: { icon: ReactElement; children: string }) {
  const text = useWorkoutStyles();
  const besideFirstLine = { height: styles.words.lineHeight * useTextScale() };
  return (
    <View style={styles.note}>
      <View style={[styles.icon, besideFirstLine]}>{icon}</View>
      <Text style={[text.muted, styles.words]}>{typo(children)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  notes: { gap: 8, paddingVertical: 8 },
  note: { flexDirection: 'row', gap: 10 },
  icon: { ...centred, width: 18 },
  words: { flex: 1, lineHeight: 20 },
});
