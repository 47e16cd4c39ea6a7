import type { SearchResult } from '@/exercises/search/rankExercises';
import type { SearchReason } from '@/exercises/search/scoreExercise';
import { captionMuscles, equipmentText, muscleLabels } from '@/foundation/language/exerciseWords';
import { plainSpaces, typo } from '@/foundation/language/russian';
import { normalizeSearchText } from '@/foundation/language/searchText';
import type { CatalogExercise } from '@/records/workoutRecords';

export interface TextPart {
  text: string;
  /** The search matched this part. */
  strong: boolean;
}

/** One exercise in the list of the picker. */
export interface ExerciseItem extends RowWords {
  key: string;
  type: 'exercise';
  exercise: CatalogExercise;
  own: boolean;
  favorite: boolean;
  /** The row offers to add it to the favourites. */
  bookmark?: boolean;
}

export interface RowWords {
  /** Null: the plain name. */
  readonly name: TextPart[] | null;
  /** Muscles, equipment and the day of the last time. */
  readonly meta: TextPart[];
  readonly hint: string | null;
}

const MIDDLE_DOT = ' · ';

const labelOf = (muscle: string | undefined) => (muscle && muscleLabels[muscle]) || '';

/** Some synonyms only name the muscle that stands in the row anyway: the row then marks the muscle. */
function reasonsOf(result: SearchResult | null): SearchReason[] {
  const muscle = result?.exercise.primary_muscle;
  const label = labelOf(muscle);
  return (result?.reasons ?? []).map(reason =>
    muscle &&
    reason.type === 'synonym' &&
    normalizeSearchText(label).startsWith(normalizeSearchText(reason.synonym))
      ? { type: 'primary_muscle', muscle, label, via: 'query' }
      : reason,
  );
}

export function nameParts(name: string, result: SearchResult | null): TextPart[] | null {
  const words = (result?.reasons ?? []).flatMap(it => (it.type === 'name' ? it.word : []));
  if (words.length === 0) return null;
  return typo(name)
    .split(/([\s\u00A0-]+)/)
    .filter(Boolean)
    .map(text => ({ text, strong: words.includes(normalizeSearchText(text)) }));
}

export function metaParts(
  exercise: CatalogExercise,
  result: SearchResult | null,
  lastDone?: string,
): TextPart[] {
  const reasons = reasonsOf(result);
  const byPrimary = reasons.some(it => it.type === 'primary_muscle' && it.via === 'query');
  const parts = [{ text: labelOf(exercise.primary_muscle), strong: byPrimary }];
  if (exercise.primary_muscle !== 'cardio') {
    const reason = reasons.find(it => it.type === 'secondary_muscle');
    const label = labelOf(reason?.muscle ?? captionMuscles(exercise)[1]);
    if (label) {
      parts.push({ text: `, ${label.toLowerCase()}`, strong: reason?.via === 'query' });
    }
  }
  parts.push(
    { text: MIDDLE_DOT, strong: false },
    { text: equipmentText(exercise), strong: reasons.some(it => it.type === 'equipment') },
  );
  if (lastDone) parts.push({ text: MIDDLE_DOT + lastDone, strong: false });
  return parts;
}

/** Why the exercise is here when its name doesn't tell. */
export function hintOf(result: SearchResult | null): string | null {
  const reasons = reasonsOf(result);
  const synonym = reasons.find(reason => reason.type === 'synonym');
  if (synonym) return `синоним: ${synonym.synonym}`;
  const muscle = reasons.find(reason => reason.type === 'secondary_muscle');
  return muscle ? `${muscle.label.toLowerCase()} — дополнительная` : null;
}

/** Only the muscles, for where words are large and room is short. */
export function cutAtEquipment(parts: readonly TextPart[]): readonly TextPart[] {
  const end = parts.findIndex(part => part.text === MIDDLE_DOT);
  return end < 0 ? parts : parts.slice(0, end);
}

/** With plain spaces, because large words must be able to wrap anywhere. */
export const withPlainSpaces = (parts: readonly TextPart[]): TextPart[] =>
  parts.map(part => ({ ...part, text: plainSpaces(part.text) }));

/** Joins neighbours that look alike, because each part is drawn as a text of its own. */
export const mergedTextParts = (parts: readonly TextPart[]): TextPart[] =>
  parts.reduce<TextPart[]>((all, part) => {
    const last = all.at(-1);
    if (last?.strong !== part.strong) return [...all, part];
    return [...all.slice(0, -1), { ...part, text: last.text + part.text }];
  }, []);
