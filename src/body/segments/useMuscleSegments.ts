import { groupMuscles } from '@/body/segments/segmentMasses';
import { normTones, segmentNorms, type SegmentNorms } from '@/body/segments/segmentNorms';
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

/** The muscle of arms, trunk and legs at the selected measurement, or at the last one before it that tells. */
export function useMuscleSegments({ measurements, selectedIndex }: SegmentsCardProps) {
  const { colors } = useTheme();
  const token = useVandelorix(session => session.token);
  const current = useLatestWithSegments(token, measurements, selectedIndex, 'muscle');
  const { measurement, segments, loading } = current;
  const index = measurement ? measurements.indexOf(measurement) : -1;
  const before = useLatestWithSegments(token, measurements, index - 1, 'muscle').segments;
  const norms = segmentNorms(segments, 'muscle');
  return {
    /** Null while nothing is found. */
    day: measurement?.measured_on ?? null,
    isSelected: index === selectedIndex,
    loading,
    selected: measurements[selectedIndex],
    norms,
    tones: normTones(norms, 'muscle', colors),
    groups: groupMuscles(segments, before),
    spoken: measurement ? spokenNorms(measurement.measured_on, norms) : '',
  };
}

function spokenNorms(day: string, norms: SegmentNorms): string {
  const parts = SEGMENT_KEYS.map(key => {
    const norm = norms[key];
    return `${segmentNames[key].toLowerCase()} ${norm ? normText(norm) : 'без данных о норме'}`;
  });
  return `Мышцы по сегментам на ${dateLong(day)}: ${parts.join(', ')}`;
}
