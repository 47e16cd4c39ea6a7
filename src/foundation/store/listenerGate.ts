export type Subscribe = (listener: () => void) => () => void;

/** Whether a screen can be seen. What it listens to waits meanwhile, and is heard once when it is shown again. */
export interface ListenerGate {
  show: (seen: boolean) => void;
  listen: (subscribe: Subscribe, listener: () => void) => () => void;
}

export function createListenerGate(): ListenerGate {
  let isSeen = true;
  const missed = new Set<() => void>();
  return {
    show(seen) {
      isSeen = seen;
      if (!seen) return;
      const late = [...missed];
      missed.clear();
      for (const listener of late) listener();
    },
    listen(subscribe, listener) {
      // A function of its own for each subscription, because the same listener may listen to
      // several things.
      const tell = () => listener();
      const stop = subscribe(() => {
        if (isSeen) tell();
        else missed.add(tell);
      });
      return () => {
        missed.delete(tell);
        stop();
      };
    },
  };
}
