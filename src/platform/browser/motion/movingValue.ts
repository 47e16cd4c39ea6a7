import type { Motion } from './paths';

type Listener = () => void;

/** What can be followed: it tells its listeners that it has changed. */
export interface Followed {
  listeners: Set<Listener>;
}

let reading: ((value: Followed) => void) | undefined;
const due = new Set<Listener>();

function tellAll() {
  const listeners = Array.from(due);
  due.clear();
  for (const listener of listeners) listener();
}

const isMotion = (value: unknown): value is Motion =>
  typeof value === 'object' && value !== null && 'begin' in value;

/** A value that moves by itself when it is told to, and that styles follow without a new drawing. */
export class MovingValue<T> implements Followed {
  readonly listeners = new Set<Listener>();
  private stop: Listener | undefined;

  constructor(private now: T) {}

  get = (): T => {
    reading?.(this);
    return this.now;
  };

  set = (next: T | Motion): void => {
    this.stop?.();
    if (isMotion(next)) this.follow(next);
    else this.show(next);
  };

  cancel = (): void => this.stop?.();

  private show(next: T) {
    if (Object.is(this.now, next)) return;
    this.now = next;
    if (due.size === 0 && this.listeners.size > 0) queueMicrotask(tellAll);
    for (const listener of this.listeners) due.add(listener);
  }

  private follow({ begin, onEnd }: Motion) {
    const path = begin(this.now as number);
    const start = performance.now();
    let frame = 0;
    const finish = (finished: boolean) => {
      cancelAnimationFrame(frame);
      this.stop = undefined;
      onEnd?.(finished);
    };
    const step = () => {
      const { value, isThere } = path(performance.now() - start);
      this.show(value as T);
      if (isThere) finish(true);
      else frame = requestAnimationFrame(step);
    };
    frame = requestAnimationFrame(step);
    this.stop = () => finish(false);
  }
}

/** What the function gives, and which values it has asked for. */
export function readFrom<Result>(compute: () => Result) {
  const asked = new Set<Followed>();
  const before = reading;
  reading = value => asked.add(value);
  try {
    return { result: compute(), asked };
  } finally {
    reading = before;
  }
}
