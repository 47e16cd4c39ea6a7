import { equipmentLabels, isCardio, muscleLabels } from '@/foundation/language/exerciseWords';
import { truncate, MAX_LENGTH } from '@/foundation/language/maxLength';
import { upperFirst } from '@/foundation/language/russian';
import type { ExerciseKind } from '@/records/workoutRecords';
import type { NewExercise } from '@/records/workoutTypes';

/** What the user has entered so far. */
export interface ExerciseForm {
  name: string;
  kind: ExerciseKind;
  muscle: string | null;
  equipment: string;
}

interface Choice<Id extends string = string> {
  id: Id;
  label: string;
}

export const KINDS: readonly (Choice<ExerciseKind> & { equipment: string })[] = [
  { id: 'weight_reps', label: 'Вес и повторы', equipment: 'machine' },
  { id: 'bodyweight_reps', label: 'Свой вес', equipment: 'bodyweight' },
  { id: 'time', label: 'Время', equipment: 'machine' },
  { id: 'distance_time', label: 'Дистанция', equipment: 'machine' },
];

const choices = (labels: Readonly<Record<string, string>>): Choice[] =>
  Object.entries(labels).map(([id, label]) => ({ id, label }));

export const MUSCLES = choices(muscleLabels).filter(({ id }) => id !== 'cardio');
export const EQUIPMENT = choices(equipmentLabels);

export const capitalize = (text: string): string => upperFirst(text.trim());

export const emptyForm = (name: string): ExerciseForm => ({
  name: truncate(capitalize(name), MAX_LENGTH.title).trimEnd(),
  kind: 'weight_reps',
  muscle: null,
  equipment: 'machine',
});

/** Null: a muscle must be chosen first. */
export const primaryMuscle = ({ kind, muscle }: ExerciseForm): string | null =>
  isCardio(kind) ? 'cardio' : muscle;

/** Null while something is missing. */
export function newExercise(form: ExerciseForm): NewExercise | null {
  const name = form.name.trim();
  const primary = primaryMuscle(form);
  if (!name || !primary) return null;
  return { name, kind: form.kind, primary_muscle: primary, equipment: form.equipment };
}
