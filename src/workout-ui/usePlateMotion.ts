import { useState } from 'react';
import { css, type CSSKeyframesRule, cubicBezier, useReducedMotion } from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { type PlateState, radiusOf } from '@/workout-ui/plateState';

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
  const frozen = Boolean(state.frozen);
  const still = !animate || appReduces || systemReduces || frozen;
  const radius = radiusOf(state);
  const full = !frozen && planned > 0 && done >= planned;

  const [last, setLast] = useState({ done, planned, radius, full });
  const [pop, setPop] = useState({ count: 0, scale: 1, angle: 0 });
  const [flashes, setFlashes] = useState(0);
  const isCounted = last.done !== done || last.planned !== planned;
  if (isCounted || last.radius !== radius || last.full !== full) {
    setLast({ done, planned, radius, full });
    if (isCounted && !still) {
      const fell = share(done, planned) < share(last.done, last.planned);
      const scale = last.radius > 0 ? last.radius / radius : 0.3;
      if (radius > 0) setPop({ count: pop.count + 1, scale, angle: fell ? 40 : -70 });
      if (full && !last.full) setFlashes(flashes + 1);
    }
  }
  return {
    look: pop.count > 0 && popping(pop),
    flashes,
    // What has ended is taken away: browsers would play it again whenever the screen comes back.
    endPop: () => setPop({ ...pop, count: 0 }),
    endFlash: () => setFlashes(0),
  };
}

const share = (done: number, planned: number) => (planned > 0 ? done / planned : done);

const POP = { animationDuration: 550, animationTimingFunction: cubicBezier(0.25, 1.6, 0.45, 1) };

/** Lets the view grow and turn to its place, from a scale and from an angle in degrees. */
function popping({ count, scale, angle }: { count: number; scale: number; angle: number }) {
  // The same animation wouldn't begin again, so every second one ends a whole turn further.
  return {
    ...POP,
    animationName: keyframes(Math.round(scale * 20) / 20, angle, (count % 2) * 360),
  };
}

const known = new Map<string, CSSKeyframesRule>();

/** Kept, because every new rule makes browsers look through the whole page. */
function keyframes(scale: number, angle: number, end: number): CSSKeyframesRule {
  const name = `${scale} ${angle} ${end}`;
  const rule =
    known.get(name) ??
    css.keyframes({
      from: { transform: [{ scale }, { rotate: `${end + angle}deg` }] },
      to: { transform: [{ scale: 1 }, { rotate: `${end}deg` }] },
    });
  known.set(name, rule);
  return rule;
}
