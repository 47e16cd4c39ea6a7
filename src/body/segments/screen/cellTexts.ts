import { normTextColor, wholePercent } from '@/body/segments/norm/normRows';
import { muscleChangeColor, massChangeText, ZERO_CHANGE_TEXT } from '@/body/segments/segmentMasses';
import { NBSP } from '@/foundation/language/russian';
import { fixedWeightText, weightUnit } from '@/foundation/language/units';
import type { Palette } from '@/foundation/theme/palettes';
import type { SegmentKey, SegmentReading, Tissue } from '@/records/accountRecords';
import {
  normText,
  type NormVerdict,
  segmentItem,
  segmentMass,
  segmentNames,
} from '@/training-data/bodyNorms';

interface CellFacts {
  segment: SegmentKey;
  tissue: Tissue;
  segments: readonly SegmentReading[];
  before: readonly SegmentReading[] | null;
  norm: NormVerdict | null;
}

export function segmentCellTexts(facts: CellFacts, colors: Palette) {
  const { segment, tissue, segments, before, norm } = facts;
  const name = segmentNames[segment];
  const kg = segmentMass(segments, tissue, segment);
  const mass = kg === null ? null : fixedWeightText(kg);
  const aside =
    tissue === 'fat' ? percentAside(facts, colors) : changeAside(kg, before, segment, colors);
  const spoken = [`${name}: ${mass ?? 'нет данных'}`, aside?.spoken, norm && normText(norm)];
  return {
    name,
    mass: mass ?? '—',
    /** Percent of the norm for fat, the change for muscle; empty when unknown. */
    aside: aside?.text ?? '',
    asideColor: aside?.color ?? colors.muted,
    spoken: spoken.filter(Boolean).join(', '),
  };
}

function percentAside({ segments, segment, norm }: CellFacts, colors: Palette) {
  const percent = segmentItem(segments, 'fat', segment)?.percent_of_standard;
  if (percent == null) return null;
  const text = wholePercent(percent);
  return { text, color: normTextColor(norm, 'fat', colors), spoken: `${text} от нормы` };
}

function changeAside(
  kg: number | null,
  before: readonly SegmentReading[] | null,
  segment: SegmentKey,
  colors: Palette,
) {
  const text = massChangeText(kg, segmentMass(before, 'muscle', segment));
  if (!text) return null;
  const spoken = text === ZERO_CHANGE_TEXT ? 'без изменений' : text + NBSP + weightUnit();
  return { text, color: muscleChangeColor(text, colors), spoken };
}
