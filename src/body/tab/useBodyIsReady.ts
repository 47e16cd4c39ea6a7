import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { useWorkout } from '@/engine/useWorkout';
import { useCalmStart } from '@/foundation/useCalmStart';
import { useVandelorix } from '@/session/useVandelorix';

/** For measurements that this phone has never had. */
const PATIENCE_MS = 3000;

/** False for a moment, while something of the page is still to come: drawn earlier, it would jump. */
export function useBodyIsReady(sizes: BodySizesOfDiary): boolean {
  const isCompositionComing = useVandelorix(session => session.bodyIsComing);
  // The hint above the page waits for the history.
  const isHistoryComing = useWorkout(store => store.history === undefined);
  const offline = useVandelorix(session => session.offline);
  const isComing = isCompositionComing || isHistoryComing || !sizes.known;
  const isCalm = useCalmStart(isComing && !offline, PATIENCE_MS);
  return isCalm && sizes.ready;
}
