import type { SegmentTones } from '@/body/segments/figure/segmentShapes';
import type { Palette } from '@/foundation/theme/palettes';
import type { SegmentKey, SegmentReading, Tissue } from '@/records/accountRecords';
import {
  type FatCuts,
  normColor,
  type NormVerdict,
  SEGMENT_KEYS,
  segmentGroup,
  segmentItem,
  segmentNorm,
} from '@/training-data/bodyNorms';

export const TISSUES = [
  { id: 'muscle', label: 'Мышцы' },
  { id: 'fat', label: 'Жир' },
] as const;

export type SegmentVerdicts = Readonly<Record<SegmentKey, NormVerdict | null>>;

export function bySegment<T>(valueOf: (segment: SegmentKey) => T): Record<SegmentKey, T> {
  return Object.fromEntries(SEGMENT_KEYS.map(key => [key, valueOf(key)])) as Record<SegmentKey, T>;
}

export function segmentVerdicts(
  readings: readonly SegmentReading[] | null,
  tissue: Tissue,
  cuts?: FatCuts | null,
): SegmentVerdicts {
  return bySegment(key =>
    segmentNorm(segmentItem(readings, tissue, key), tissue, cuts?.[segmentGroup(key)]),
  );
}

export function segmentNormColors(
  norms: SegmentVerdicts,
  tissue: Tissue,
  colors: Palette,
): SegmentTones {
  return bySegment(key => normColor(norms[key]?.status ?? null, tissue, colors));
}
