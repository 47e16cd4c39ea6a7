/** What a value does from its start on. */
export type Path = (ms: number) => { value: number; isThere?: boolean };
type Told = (finished: boolean) => void;

export interface Motion {
  begin: (from: number) => Path;
  onEnd?: Told;
}

type Curve = (share: number) => number;

export const ReduceMotion = { System: 'system', Always: 'always', Never: 'never' } as const;
type Reduced = (typeof ReduceMotion)[keyof typeof ReduceMotion];

export const isStill = (wish: Reduced = 'system'): boolean =>
  wish === 'always' ||
  (wish === 'system' && globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches);

const arrived = (value: number) => ({ value, isThere: true });

interface Timing {
  duration?: number;
  easing?: Curve;
  reduceMotion?: Reduced;
}

export function withTiming(to: number, timing: Timing = {}, onEnd?: Told): Motion {
  const { easing = Easing.inOut(Easing.quad), reduceMotion } = timing;
  const duration = isStill(reduceMotion) ? 0 : (timing.duration ?? 300);
  const begin = (from: number) => (ms: number) =>
    ms >= duration ? arrived(to) : { value: from + (to - from) * easing(ms / duration) };
  return { begin, onEnd };
}

interface Spring {
  damping?: number;
  stiffness?: number;
  mass?: number;
  overshootClamping?: boolean;
}

/** A weight on a spring that is let go: less than a thousandth of the way left is nothing. */
export function withSpring(to: number, spring: Spring = {}, onEnd?: Told): Motion {
  const { damping = 120, stiffness = 900, mass = 4, overshootClamping } = spring;
  const slowing = damping / (2 * mass);
  const swing = stiffness / mass - slowing ** 2;
  const speed = Math.sqrt(Math.abs(swing));
  const left = (seconds: number) => {
    const angle = speed * seconds;
    if (speed === 0) return Math.exp(-slowing * seconds) * (1 + slowing * seconds);
    const [even, odd] =
      swing > 0 ? [Math.cos(angle), Math.sin(angle)] : [Math.cosh(angle), Math.sinh(angle)];
    return Math.exp(-slowing * seconds) * (even + (slowing / speed) * odd);
  };
  // Nothing swings out again later than what surrounds the swinging.
  const decay = swing > 0 ? slowing : slowing - speed;
  const duration = isStill() ? 0 : (Math.log(2000) / decay) * 1000;
  const begin = (from: number) => (ms: number) => {
    const share = left(ms / 1000);
    if (ms >= duration || (overshootClamping && share <= 0)) return arrived(to);
    return { value: to + (from - to) * share };
  };
  return { begin, onEnd };
}

export const withDelay = (delay: number, { begin, onEnd }: Motion): Motion => ({
  begin: from => {
    const path = begin(from);
    const wait = isStill() ? 0 : delay;
    return ms => (ms < wait ? { value: from } : path(ms - wait));
  },
  onEnd,
});

/** The x of a curve from corner to corner grows all the way: halving finds its place. */
function bezier(x1: number, y1: number, x2: number, y2: number): Curve {
  const at = (a: number, b: number, t: number) =>
    3 * a * t * (1 - t) ** 2 + 3 * b * t ** 2 * (1 - t) + t ** 3;
  return share => {
    let low = 0;
    let high = 1;
    for (let turn = 0; turn < 20; turn += 1) {
      const middle = (low + high) / 2;
      if (at(x1, x2, middle) < share) low = middle;
      else high = middle;
    }
    return at(y1, y2, (low + high) / 2);
  };
}

export const Easing = {
  linear: (share: number) => share,
  quad: (share: number) => share ** 2,
  cubic: (share: number) => share ** 3,
  out:
    (curve: Curve): Curve =>
    share =>
      1 - curve(1 - share),
  inOut:
    (curve: Curve): Curve =>
    share =>
      share < 0.5 ? curve(share * 2) / 2 : 1 - curve((1 - share) * 2) / 2,
  bezier,
};

export const Extrapolation = { EXTEND: 'extend', CLAMP: 'clamp', IDENTITY: 'identity' } as const;

export function interpolate(
  x: number,
  places: readonly number[],
  values: readonly number[],
  beyond = 'extend',
): number {
  const first = places[0] ?? 0;
  const last = places.at(-1) ?? 0;
  const at = beyond === 'clamp' ? Math.min(Math.max(x, first), last) : x;
  const next = places.findIndex((place, index) => index > 0 && at <= place);
  const index = next < 0 ? places.length - 1 : next;
  const [from = 0, to = 0] = [places[index - 1], places[index]];
  const [start = 0, end = start] = [values[index - 1], values[index]];
  return to === from ? end : start + ((end - start) * (at - from)) / (to - from);
}
