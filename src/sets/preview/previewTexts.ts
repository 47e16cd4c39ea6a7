import { muscleLabels } from '@/foundation/language/exerciseWords';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { cardMeta, type SetCardModel } from '@/sets/library/setLibrary';
import { sectionOf, splitChips } from '@/training-data/library/builtinSets';

const dotted = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(' · ');

/** "Мой набор · грудь, спина" */
export const focusLine = ({ focus }: WorkoutTemplate, isOwn: boolean): string =>
  isOwn ? dotted('Мой набор', focus) : focus;

/** Where the set stands in the library, how long it takes and how many exercises are left of it. */
export function factsLine(card: SetCardModel, count: number, isOwn: boolean): string {
  const { template } = card;
  const split = splitChips.find(chip => chip.splits?.includes(template.split))?.label;
  const size = cardMeta({ ...card, intensity: null, count });
  return isOwn ? size : dotted(sectionOf(template)?.label, split, size);
}

export const coachLine = ({ assignedByName }: WorkoutTemplate): string =>
  dotted('От тренера', assignedByName);

/** "грудь, трицепс" */
export const muscleList = (muscles: readonly string[]): string =>
  muscles
    .flatMap(muscle => muscleLabels[muscle] ?? [])
    .map(label => label.toLowerCase())
    .join(', ');
