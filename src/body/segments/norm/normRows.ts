import type { SegmentVerdicts } from '@/body/segments/segmentVerdicts';
import { round } from '@/foundation/language/round';
import { NBSP } from '@/foundation/language/russian';
import type { Palette } from '@/foundation/theme/palettes';
import type { SegmentKey, SegmentReading, Tissue } from '@/records/accountRecords';
import {
  type FatCuts,
  NORM_SCALE,
  normBand,
  normColor,
  normIsBad,
  normText,
  type NormVerdict,
  normWords,
  SEGMENT_KEYS,
  segmentGroup,
  segmentItem,
  segmentNames,
  VISCERAL_NORM_MAX,
  VISCERAL_SCALE,
  visceralColor,
  visceralStatus,
} from '@/training-data/bodyNorms';

interface Scale {
  lo: number;
  hi: number;
}

/** Shares of the track's width. */
export interface NormTrackPlaces {
  from: number;
  to: number;
  dot: number;
  dotColor: string;
  /** The band is only estimated. */
  vague: boolean;
}

export interface NormRow {
  key: string;
  name: string;
  /** Beside the name; empty where all is well. */
  verdict: string;
  /** In faint letters after it. */
  hint: string;
  value: string;
  color: string;
  bad: boolean;
  track: NormTrackPlaces;
  spoken: string;
}

/** A value beyond the scale stands at its end. */
function placeOn({ lo, hi }: Scale, value: number): number {
  return Math.max(0, Math.min(1, (value - lo) / (hi - lo)));
}

export function normTextColor(norm: NormVerdict | null, tissue: Tissue, colors: Palette): string {
  if (norm?.status === 'low') return normColor('low', tissue, colors);
  return norm?.status === 'high' && tissue === 'fat' ? colors.worse : colors.muted;
}

export const wholePercent = (percent: number): string => `${round(percent, 0)}%`;

export interface NormInputs {
  segments: readonly SegmentReading[];
  norms: SegmentVerdicts;
  /** Where this diary's fat parts into low, normal and high. */
  ownCuts: FatCuts | null;
  tissue: Tissue;
  colors: Palette;
}

export function normRows({ segments, norms, ownCuts, tissue, colors }: NormInputs): NormRow[] {
  const scale = NORM_SCALE[tissue];
  return SEGMENT_KEYS.flatMap((key: SegmentKey) => {
    const percent = segmentItem(segments, tissue, key)?.percent_of_standard;
    if (percent == null) return [];
    const norm = norms[key];
    const { lo, hi, ownLo, ownHi } = normBand(tissue, ownCuts?.[segmentGroup(key)]);
    const verdict = norm ? `, ${normText(norm)}` : '';
    return {
      key,
      name: segmentNames[key],
      verdict: norm && norm.status !== 'ok' ? normText(norm) : '',
      hint: '',
      value: wholePercent(percent),
      color: normTextColor(norm, tissue, colors),
      bad: norm !== null && normIsBad(norm.status, tissue),
      track: {
        from: placeOn(scale, lo),
        to: placeOn(scale, hi),
        dot: placeOn(scale, percent),
        dotColor: normColor(norm?.status ?? null, tissue, colors),
        vague: tissue === 'fat' && !(ownLo && ownHi),
      },
      spoken: `${segmentNames[key]}: ${wholePercent(percent)} от нормы${verdict}`,
    };
  });
}

export function visceralRow(level: number, colors: Palette): NormRow {
  // The whole level is what people read beside the norm.
  const whole = round(level, 0);
  const status = visceralStatus(whole);
  const bad = status === 'high';
  return {
    key: 'visceral',
    name: 'Висцеральный жир',
    verdict: bad ? normWords.high : '',
    hint: `норма до${NBSP}${VISCERAL_NORM_MAX}`,
    value: `${whole}${NBSP}ур.`,
    color: bad ? colors.worse : colors.muted,
    bad,
    track: {
      from: 0,
      to: placeOn(VISCERAL_SCALE, VISCERAL_NORM_MAX),
      dot: placeOn(VISCERAL_SCALE, level),
      dotColor: visceralColor(whole, colors),
      vague: false,
    },
    spoken: `Висцеральный жир: уровень ${whole}, норма до ${VISCERAL_NORM_MAX}, ${normWords[status]}`,
  };
}
