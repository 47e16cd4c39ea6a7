/** The phone's own accessibility settings. */
export interface SystemFlags {
  fontScale: number;
  boldText: boolean;
  highContrast: boolean;
  reduceTransparency: boolean;
  reduceMotion: boolean;
  screenReader: boolean;
}

export const PLAIN_FLAGS: SystemFlags = {
  fontScale: 1,
  boldText: false,
  highContrast: false,
  reduceTransparency: false,
  reduceMotion: false,
  screenReader: false,
};

type Change = (change: Partial<SystemFlags>) => void;

/** The latest known flags; `watch` runs while somebody listens. */
export function createFlagStore(
  first: Partial<SystemFlags>,
  watch: (change: Change) => () => void,
) {
  let flags: SystemFlags = { ...PLAIN_FLAGS, ...first };
  let stop = () => {};
  const listeners = new Set<() => void>();
  const change: Change = next => {
    const names = Object.keys(next) as (keyof SystemFlags)[];
    if (names.every(name => flags[name] === next[name])) return;
    flags = { ...flags, ...next };
    for (const listener of Array.from(listeners)) listener();
  };
  return {
    get: () => flags,
    subscribe: (listener: () => void) => {
      if (listeners.size === 0) stop = watch(change);
      listeners.add(listener);
      return () => {
        if (listeners.delete(listener) && listeners.size === 0) stop();
      };
    },
  };
}
