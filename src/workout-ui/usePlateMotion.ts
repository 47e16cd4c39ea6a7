import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { useReducedMotion } from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { type PlateState, radiusOf } from '@/workout-ui/plateState';
import { usePop } from '@/workout-ui/usePop';

interface PlateCount {
  done: number;
  planned: number;
  state: PlateState;
  animate: boolean;
}

/** The plate pops and turns with every change; a ring flashes when it becomes full. */
export function usePlateMotion({ done, planned, state, animate }: PlateCount) {
  const appReduces = useReduceMotion();
  const systemReduces = useReducedMotion();
  const { look, pop } = usePop();
  const [flashes, setFlashes] = useState(false);
  const endFlash = useCallback(() => setFlashes(false), []);

  const frozen = Boolean(state.frozen);
  const still = !animate || appReduces || systemReduces || frozen;
  const radius = radiusOf(state);
  const before = useRef<{ done: number; planned: number; radius: number; full: boolean }>(null);

  useLayoutEffect(() => {
    const last = before.current;
    const full = !frozen && planned > 0 && done >= planned;
    before.current = { done, planned, radius, full };
    if (!last || (last.done === done && last.planned === planned) || still) return;

    if (radius > 0) {
      const fell = share(done, planned) < share(last.done, last.planned);
      pop(last.radius > 0 ? last.radius / radius : 0.3, fell ? 40 : -70);
    }
    if (full && !last.full) setFlashes(true);
  }, [done, planned, radius, frozen, still, pop]);

  return { look, flashes, endFlash };
}

const share = (done: number, planned: number) => (planned > 0 ? done / planned : done);
