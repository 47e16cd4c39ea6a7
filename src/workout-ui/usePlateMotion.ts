import { useLayoutEffect, useRef } from 'react';
import {
  Easing,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { type PlateState, radiusOf } from '@/workout-ui/plateState';

const POP = { duration: 550, easing: Easing.bezier(0.25, 1.6, 0.45, 1) };
const FLASH = { duration: 600, easing: Easing.bezier(0, 0, 0.58, 1) };
const FLASH_DELAY = 300;
const AT_ONCE = { duration: 0 };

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
  const scale = useSharedValue(1);
  const spin = useSharedValue(0);
  const ring = useSharedValue(1);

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
      scale.set(last.radius > 0 ? last.radius / radius : 0.3);
      scale.set(withTiming(1, POP));
      spin.set(fell ? 40 : -70);
      spin.set(withTiming(0, POP));
    }
    if (full && !last.full) {
      ring.set(withDelay(FLASH_DELAY, withSequence(withTiming(0, AT_ONCE), withTiming(1, FLASH))));
    }
  }, [done, planned, radius, frozen, still, scale, spin, ring]);

  return { scale, spin, ring };
}

const share = (done: number, planned: number) => (planned > 0 ? done / planned : done);
