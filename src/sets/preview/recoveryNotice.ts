import { muscleLabels } from '@/foundation/language/exerciseWords';
import type { TemplateItem } from '@/records/templateTypes';
import type { CatalogExercise, EquipmentItem } from '@/records/workoutRecords';
import { inSentence } from '@/sets/library/setLibrary';
import { replacementFor } from '@/training-data/library/exerciseReplacement';
import {
  type OneRms,
  recoveringItems,
  resolveItem,
  type TemplateEntry,
} from '@/training-data/library/templateResolution';

/** What becomes of a line whose muscle still rests; a slug names the exercise that takes its place. */
export type NoticeAnswer = 'keep' | 'remove' | { slug: string };

/** By the line's position in the untouched template, from 0. */
export type AnswersByPosition = Readonly<Record<number, NoticeAnswer>>;

interface AnsweredEntry {
  position: number;
  entry: TemplateEntry;
  /** The user isn't asked about it again. */
  isAnswered: boolean;
}

/** The template as the answers leave it. */
export function applyRecoveryAnswers(
  entries: readonly TemplateEntry[],
  answers: AnswersByPosition,
  bySlug: ReadonlyMap<string, CatalogExercise>,
  oneRms: OneRms,
): AnsweredEntry[] {
  return entries.flatMap((entry, position) => {
    const answer = answers[position];
    const isAnswered = answer !== undefined;
    if (answer === 'remove') return [];
    if (!isAnswered || answer === 'keep') return { position, entry, isAnswered };
    const item = inPlaceOf(entry.source, answer.slug);
    return { position, entry: resolveItem(item, bySlug.get(answer.slug), oneRms), isAnswered };
  });
}

/** Another exercise keeps the sets and repetitions, but the weight was that of the old one. */
function inPlaceOf({ ...item }: TemplateItem, slug: string): TemplateItem {
  delete item.weight_kg;
  delete item.assignedSets;
  return { ...item, slug };
}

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
  catalog: readonly CatalogExercise[] | undefined;
  equipment: readonly EquipmentItem[] | null | undefined;
  goal: string | null;
}

export function recoveryNotice(
  working: readonly AnsweredEntry[],
  { tired, catalog = [], equipment, goal }: Surroundings,
): RecoveryNotice | null {
  const entries = working.map(({ entry }) => entry);
  const first = recoveringItems(entries, tired)
    .map(index => working[index])
    .find(found => !found?.isAnswered);
  const exercise = first?.entry.exercise;
  if (!exercise) return null;
  const replacement = replacementFor(exercise, catalog, tired, equipment, { entries, goal });
  const canRemove = !replacement && working.length > 1;
  return { position: first.position, exercise, replacement, canRemove };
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
