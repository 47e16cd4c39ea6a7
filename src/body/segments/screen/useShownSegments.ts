import { segmentsFailureText, UNREACHED } from '@/body/segments/NoSegmentsCard';
import { bySegment, segmentNormColors, segmentVerdicts } from '@/body/segments/segmentVerdicts';
import { useTheme } from '@/foundation/theme/useTheme';
import type { Measurement, SegmentReading, Tissue } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { type FatCuts, hasSegments, ownFatCuts } from '@/training-data/bodyNorms';
import {
  useLatestWithSegments,
  useNextWithSegments,
  useSegmentsOf,
} from '@/training-data/useSegments';

/**
 * How many of the newest measurements show where this diary's fat parts into low, normal and high.
 */
const JUDGED = 24;

export type ShownSegments = ReturnType<typeof useShownSegments>;

/** The selected measurement, or the last one before it with values of the tissue, and its neighbours. */
export function useShownSegments(tissue: Tissue) {
  const { colors } = useTheme();
  const token = useVandelorix(session => session.token);
  const measurements = useVandelorix(session => session.measurements);
  const selected = useVandelorix(session => session.selectedMeasurement);
  const bodyLoaded = useVandelorix(session => session.bodyLoaded);
  const bodyIsComing = useVandelorix(session => session.bodyIsComing);
  const bodyError = useVandelorix(session => session.bodyError);

  const placeOf = (measurement: Measurement | null) =>
    measurement ? measurements.indexOf(measurement) : -1;
  const current = useLatestWithSegments(token, measurements, placeOf(selected), tissue);
  const index = placeOf(current.measurement);
  const previous = useLatestWithSegments(token, measurements, index - 1, tissue);
  const next = useNextWithSegments(token, measurements, index < 0 ? -1 : index + 1, tissue);

  const found = current.measurement !== null && hasSegments(current.segments, tissue);
  const segments = found ? current.segments : null;
  const loading = (current.loading && !current.measurement) || bodyIsComing;

  const cuts = useOwnCuts(token, measurements, tissue);
  const norms = segmentVerdicts(segments, tissue, cuts);
  return {
    tissue,
    measurement: current.measurement ?? selected,
    /** Null without segments of the tissue. */
    segments,
    previous: found ? previous.measurement : null,
    prevSegments: found ? previous.segments : null,
    /** True while earlier measurements are being looked at. */
    previousIsComing: previous.loading,
    next: found ? next.measurement : null,
    loading,
    /** Why there are no segments; empty when nothing has failed. */
    failure: loading ? '' : bodyLoaded ? segmentsFailureText(selected) : bodyError || UNREACHED,
    cuts,
    norms,
    tones: segments ? segmentNormColors(norms, tissue, colors) : bySegment(() => colors.muscleIdle),
  };
}

export type Readings = readonly SegmentReading[];

function useOwnCuts(
  token: string | null,
  measurements: readonly Measurement[],
  tissue: Tissue,
): FatCuts | null {
  const ids = tissue === 'fat' ? measurements.slice(-JUDGED).map(({ id }) => id) : [];
  const { byId, loading } = useSegmentsOf(token, ids);
  // Waits for all readings: limits from half of them would change the figure's colours with each
  // answer.
  return tissue === 'fat' && !loading ? ownFatCuts(Object.values(byId)) : null;
}
