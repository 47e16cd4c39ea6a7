import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { useWorkout } from '@/engine/useWorkout';
import { useReadyOrTimedOut } from '@/foundation/useReadyOrTimedOut';
import { useHintsKnown } from '@/hints/useHintsKnown';
import { useVandelorix } from '@/session/useVandelorix';
import { useLatestWithSegments } from '@/training-data/useSegments';

/** For measurements that this phone has never had. */
const TIMEOUT_MS = 3000;

/** False for a moment, while something of the page is still to come: drawn earlier, it would jump. */
export function useBodyIsReady(sizes: BodySizesOfDiary): boolean {
  const isCompositionComing = useVandelorix(session => session.bodyIsComing);
  // The hint above the page waits for the history and for what was answered to earlier ones.
  const isHistoryComing = useWorkout(store => store.history === undefined);
  const offline = useVandelorix(session => session.offline);
  const areHintsKnown = useHintsKnown();
  const isSearching = useSegmentsComing();
  const isComing =
    isCompositionComing || isHistoryComing || !areHintsKnown || isSearching || !sizes.known;
  const isCalm = useReadyOrTimedOut(isComing && !offline, TIMEOUT_MS);
  return isCalm && sizes.ready;
}

/** A measurement without segments has a lower card than one with them. */
function useSegmentsComing(): boolean {
  const token = useVandelorix(session => session.token);
  const measurements = useVandelorix(session => session.measurements);
  const selected = useVandelorix(session => session.selectedMeasurement);
  const index = selected ? measurements.indexOf(selected) : -1;
  return useLatestWithSegments(token, measurements, index, 'muscle').loading;
}
