import { changeText } from '@/body/segments/segmentMasses';
import { round } from '@/foundation/language/round';
import { NBSP, workoutsWord } from '@/foundation/language/russian';
import { formatVolume, weightUnit } from '@/foundation/language/units';
import type { Palette } from '@/foundation/theme/palettes';
import type { Tissue } from '@/records/accountRecords';
import type { GroupTotals } from '@/training-data/strength';

/** Kilograms; the analyser itself is no more exact than this. */
export const PRECISION_KG = 0.5;

export interface MassDelta {
  /** Kilograms to one decimal. */
  d: number;
  text: string;
  /** Too small to mean anything. */
  within: boolean;
}

export function deltaOf(current: number | null, previous: number | null): MassDelta | null {
  if (current === null || previous === null) return null;
  const d = round(current - previous, 1);
  const text = changeText(current - previous) + NBSP + weightUnit();
  return { d, text, within: Math.abs(d) < PRECISION_KG };
}

export function deltaColor(change: MassDelta | null, tissue: Tissue, colors: Palette): string {
  if (!change || change.within) return colors.faint;
  const worse = tissue === 'muscle' ? change.d < 0 : change.d > 0;
  return worse ? colors.worse : colors.text;
}

type Totals = GroupTotals[keyof GroupTotals];

/** One group's training and what has changed, in a sentence; empty when nothing is known. */
export function rowNote(
  totals: Totals | null,
  muscle: MassDelta | null,
  fat: MassDelta | null,
): string {
  const named = [
    { name: 'мышцы', change: muscle },
    { name: 'жир', change: fat },
  ];
  const changes = (within: boolean) =>
    named.flatMap(({ name, change }) =>
      change?.within === within ? `${name} ${change.text}` : [],
    );
  const training = totals ? [trainingText(totals)] : [];
  const clear = [...changes(false), ...training].join(', ');
  const vague = changes(true).join(', ');
  return [clear, vague && `${vague} — в\u00A0пределах точности замера`].filter(Boolean).join('; ');
}

function trainingText({ workouts, volume }: Totals): string {
  if (workouts === 0) return 'тренировок не было';
  return volume > 0 ? `${formatVolume(volume)} объёма` : workoutsWord(workouts);
}
