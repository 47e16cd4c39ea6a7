import { useRouter } from 'expo-router';
import { type ReactElement, useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { InfoGlyph } from '@/foundation/ui/icons/Glyphs';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useShown } from '@/foundation/ui/sheet/useShown';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import type { TemplatePayload } from '@/records/templateTypes';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { NameField } from '@/sets/own/NameField';
import { useOwnSets } from '@/sets/own/useOwnSets';
import { setCountLine, shortName } from '@/sets/templateNames';
import { payloadSummary, setPayloadFrom } from '@/sets/templateRecords';
import { isWarmup } from '@/training-data/workout/localWorkout';

type Entries = readonly LocalWorkoutExercise[];

interface SaveRequest {
  exercises: Entries;
  name: string;
  /** Where the exercises come from, for the subtitle. */
  origin: string;
}

interface SaveAsSet {
  canSave: (exercises: Entries) => boolean;
  open: (exercises: Entries, name: string, origin: string) => void;
  element: ReactElement;
}

/** Makes a new own template of the exercises of a workout or a plan. */
export function useSaveAsSet(): SaveAsSet {
  const canEdit = useWorkout(store => store.canEdit);
  const catalogById = useWorkout(store => store.catalogById);
  const own = useOwnSets(useWorkout(store => store.templates));
  const router = useRouter();
  const [request, setRequest] = useState<SaveRequest | null>(null);
  const [name, setName] = useState('');
  const { content: shown } = useShown(request);

  const canSave = useCallback(
    (exercises: Entries) =>
      canEdit && exercises.some(exercise => exercise.sets.some(set => !isWarmup(set))),
    [canEdit],
  );
  const open = useCallback((exercises: Entries, suggested: string, origin: string) => {
    const short = shortName(suggested);
    setName(short);
    setRequest({ exercises, name: short, origin });
  }, []);

  const payload = useMemo(
    () => shown && setPayloadFrom(name || shown.name, shown.exercises, catalogById),
    [shown, name, catalogById],
  );

  function save() {
    // A second tap can still hit the button while the closed sheet slides away.
    if (!request || !payload?.name || payload.exercises.length === 0) return;
    own.save(payload, catalogById);
    setRequest(null);
    // The library says that it was saved, and shows it.
    router.push('/sets');
  }

  const element = (
    <Sheet
      visible={request !== null}
      title="Новый набор"
      subtitle={shown && payload ? subtitleOf(payload, shown.origin) : undefined}
      onClose={() => setRequest(null)}
    >
      <NameField value={name} onChange={setName} onSubmit={save} />
      <Notes />
      <PrimaryPill label="Сохранить набор" disabled={name.trim() === ''} onPress={save} />
    </Sheet>
  );
  return { canSave, open, element };
}

function subtitleOf(payload: TemplatePayload, origin: string): string {
  const { exercises, supersets } = payloadSummary(payload);
  return `${setCountLine(exercises, supersets)} · ${origin}`;
}

function Notes() {
  const { colors } = useTheme();
  const text = useWorkoutStyles();
  const icon = [styles.icon, { height: styles.words.lineHeight * useTextScale() }];
  return (
    <View style={styles.notes}>
      <View style={styles.note}>
        <View style={icon}>
          <CheckIcon size={16} color={colors.done} />
        </View>
        <Text style={[text.muted, styles.words]}>
          {typo('Сохраним упражнения, суперсеты, подходы, повторы, отдых и интенсивность.')}
        </Text>
      </View>
      <View style={styles.note}>
        <View style={icon}>
          <InfoGlyph size={18} />
        </View>
        <Text style={[text.muted, styles.words]}>
          {typo('Веса не сохраняем: в наборе они считаются от вашего 1ПМ.')}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  notes: { gap: 8, paddingVertical: 8 },
  note: { flexDirection: 'row', gap: 10 },
  icon: { width: 18, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, lineHeight: 20 },
});
