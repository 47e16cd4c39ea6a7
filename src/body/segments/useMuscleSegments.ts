import { groupMuscleMasses } from '@/body/segments/segmentMasses';
import {
  segmentNormColors,
  segmentVerdicts,
  type SegmentVerdicts,
} from '@/body/segments/segmentVerdicts';
import { dateLong } from '@/foundation/language/days';
import { useTheme } from '@/foundation/theme/useTheme';
import type { Measurement } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { normText, SEGMENT_KEYS, segmentNames } from '@/training-data/bodyNorms';
import { useLatestWithSegments } from '@/training-data/useSegments';

export interface SegmentsCardProps {
  /** The analyser's, oldest first. */
  measurements: readonly Measurement[];
  selectedIndex: number;
}

/** The muscle of arms, trunk and legs at the selected measurement, or at the last one before it that has them. */
export function useMuscleSegments({ measurements, selectedIndex }: SegmentsCardProps) {
  const { colors } = useTheme();
  const token = useVandelorix(session => session.token);
  const current = useLatestWithSegments(token, measurements, selectedIndex, 'muscle');
  const { measurement, segments, loading } = current;
  const index = measurement ? measurements.indexOf(measurement) : -1;
  const before = useLatestWithSegments(token, measurements, index - 1, 'muscle').segments;
  const norms = segmentVerdicts(segments, 'muscle');
  return {
    /** Null while nothing is found. */
    day: measurement?.measured_on ?? null,
    isSelected: index === selectedIndex,
    loading,
    selected: measurements[selectedIndex],
    norms,
    tones: segmentNormColors(norms, 'muscle', colors),
    groups: groupMuscleMasses(segments, before),
    spoken: measurement ? spokenNorms(measurement.measured_on, norms) : '',
  };
}

function spokenNorms(day: string, norms: SegmentVerdicts): string {
  const parts = SEGMENT_KEYS.map(key => {
    const norm = norms[key];
    return `${segmentNames[key].toLowerCase()} ${norm ? normText(norm) : 'без данных о норме'}`;
  });
  return `Мышцы по сегментам на ${dateLong(day)}: ${parts.join(', ')}`;
}
