import { StyleSheet } from 'react-native';

import { useWeightSteps } from '@/engine/useWeightSteps';
import { shownStep } from '@/engine/weightSteps';
import { shownWeightStep, weightRangeText } from '@/foundation/language/units';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { Stepper } from '@/plan/editor/exercises/Stepper';
import { type TargetKind, targetFields } from '@/plan/editor/exercises/targetFields';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { weightStep, zoneKg, zoneText } from '@/training-data/planEntries';
import { intensityLabels } from '@/training-data/trainingMath';

interface TargetFormProps {
  exercise: LocalWorkoutExercise;
  catalogEntry: CatalogExercise | undefined;
  oneRm: number | null;
  onChange: (changed: LocalWorkoutExercise) => void;
  /** The user has set this target himself. */
  onTyped: (target: TargetKind) => void;
  /** An own template has no weights. */
  noWeight?: boolean;
  closing?: boolean;
}

interface TargetSheetProps extends Omit<TargetFormProps, 'exercise' | 'closing'> {
  exercise: LocalWorkoutExercise | undefined;
  /** False while the exercise is still to be seen, as the sheet slides away. */
  visible?: boolean;
  onClose: () => void;
}

/** How many sets of an exercise are planned, and with what. */
export function TargetSheet({
  exercise,
  visible = exercise !== undefined,
  onClose,
  ...rest
}: TargetSheetProps) {
  return (
    <Sheet
      visible={visible && exercise !== undefined}
      title={rest.catalogEntry?.name ?? 'Упражнение'}
      onClose={onClose}
      footer={<PrimaryPill label="Готово" onPress={onClose} />}
    >
      {exercise && <TargetForm exercise={exercise} closing={!visible} {...rest} />}
    </Sheet>
  );
}

function TargetForm({
  exercise,
  catalogEntry,
  oneRm,
  onChange,
  onTyped,
  noWeight = false,
  closing,
}: TargetFormProps) {
  const { ink, units } = useTheme();
  const ownStep = useWeightSteps().stepOf(catalogEntry?.id);
  const step = ownStep ? shownStep(ownStep, units) : shownWeightStep(weightStep(catalogEntry));
  const note = noWeight ? '' : zoneNote(exercise, catalogEntry, oneRm);
  return (
    <>
      {note !== '' && <Text style={[styles.note, tabular, ink.faint]}>{note}</Text>}
      {targetFields(exercise, catalogEntry, { weightStep: step, noWeight }).map(
        ({ change, own, ...field }) => (
          <Stepper
            key={field.label}
            {...field}
            closing={closing}
            onChange={value => {
              if (own) onTyped(own);
              onChange(change(value));
            }}
          />
        ),
      )}
    </>
  );
}

/** "Средняя: 60–75 кг · 60–75% 1ПМ" */
function zoneNote(
  { intensity_level: level }: LocalWorkoutExercise,
  exercise: CatalogExercise | undefined,
  oneRm: number | null,
): string {
  const zone = level && zoneKg(level, exercise, oneRm);
  if (!zone) return '';
  return `${intensityLabels[level]}: ${weightRangeText(...zone)} · ${zoneText(level)}`;
}

const styles = StyleSheet.create({ note: face('regular', 13) });
