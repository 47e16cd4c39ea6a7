import { useMemo } from 'react';

import { groupMuscles } from '@/body/segments/segmentMasses';
import { normTones, segmentNorms, type SegmentNorms } from '@/body/segments/segmentNorms';
import { isUnreachable, useSegmentRetries } from '@/body/segments/useSegmentRetries';
import { dateLong } from '@/foundation/language/days';
import { useUnits } from '@/foundation/settings/useAppSettings';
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
  useSegmentRetries();
  const { colors } = useTheme();
  const units = useUnits();
  const token = useVandelorix(session => session.token);
  const current = useLatestWithSegments(token, measurements, selectedIndex, 'muscle');
  const { measurement, segments, loading } = current;
  const index = measurement ? measurements.indexOf(measurement) : -1;
  const before = useLatestWithSegments(token, measurements, index - 1, 'muscle').segments;

  const norms = useMemo(() => segmentNorms(segments, 'muscle'), [segments]);
  const tones = useMemo(() => normTones(norms, 'muscle', colors), [norms, colors]);
  const groups = useMemo(
    () => groupMuscles(segments, before),
    // oxlint-disable-next-line react/exhaustive-deps -- the changes are written in these units
    [segments, before, units],
  );
  return {
    /** Null while nothing is found. */
    day: measurement?.measured_on ?? null,
    isSelected: index === selectedIndex,
    loading,
    unreachable: isUnreachable(measurements[selectedIndex]),
    norms,
    tones,
    groups,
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
