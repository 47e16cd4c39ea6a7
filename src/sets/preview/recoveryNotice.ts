import { muscleLabels } from '@/foundation/language/exerciseWords';
import type { CatalogExercise, EquipmentItem } from '@/records/workoutRecords';
import { inSentence } from '@/sets/library/setLibrary';
import type { WorkingEntry } from '@/sets/preview/previewChanges';
import { replacementFor } from '@/training-data/library/exerciseReplacement';
import { recoveringItems } from '@/training-data/library/templateResolution';

/** The first exercise that trains a muscle which still rests, and what could be done about it. */
export interface RecoveryNotice {
  position: number;
  exercise: CatalogExercise;
  replacement: CatalogExercise | null;
  /** It can be left out instead. */
  canRemove: boolean;
}

interface Surroundings {
  tired: ReadonlySet<string>;
  kept: readonly number[];
  catalog: readonly CatalogExercise[] | undefined;
  equipment: readonly EquipmentItem[] | null | undefined;
  goal: string | null;
}

export function recoveryNotice(
  working: readonly WorkingEntry[],
  { tired, kept, catalog = [], equipment, goal }: Surroundings,
): RecoveryNotice | null {
  const entries = working.map(({ entry }) => entry);
  const first = recoveringItems(entries, tired)
    .flatMap(index => working[index] ?? [])
    .find(({ position }) => !kept.includes(position));
  const exercise = first?.entry.exercise;
  if (!first || !exercise) return null;
  const replacement = replacementFor(exercise, catalog, tired, equipment, { entries, goal });
  return {
    position: first.position,
    exercise,
    replacement,
    canRemove: !replacement && working.length > 1,
  };
}

export function noticeText(
  { exercise, replacement, canRemove }: RecoveryNotice,
  canEdit: boolean,
): string {
  const muscle = muscleLabels[exercise.primary_muscle] ?? exercise.primary_muscle;
  const rests = `${muscle} ещё на\u00A0восстановлении.`;
  const name = inSentence(exercise.name);
  if (replacement) return `${rests} Заменить ${name} на ${inSentence(replacement.name)}?`;
  if (!canRemove || !canEdit) return rests;
  return `${rests} Подходящей замены на отдохнувшие мышцы нет — убрать ${name} из\u00A0набора?`;
}
