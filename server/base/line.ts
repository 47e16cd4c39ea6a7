import { setImmediate as breath } from 'node:timers/promises';

import { refuse, TOO_MANY } from './refusal';

/** Longer than hundreds of connections need. */
const MOST_AT_THE_DOOR_MS = 200;

let connections = 0;

/** To be called for each new connection. */
export function noteConnection() {
  connections += 1;
}

/** Work goes on for so long without a look at the door, if the last one took as long. */
const MOST_SHUT_MS = 30;

let shutUntil = 0;

/**
 * The system lets in one new connection at each breath of the server. If work took place between them,
 * a crowd at the door would keep everybody waiting who comes after it. After a long look there is time for
 * more than one piece of work, else the crowd would stop it.
 */
async function letIn() {
  const start = performance.now();
  if (start < shutUntil) return;
  let before: number;
  do {
    before = connections;
    // The first may end before the system is asked again.
    await breath();
    await breath();
  } while (connections > before && performance.now() < start + MOST_AT_THE_DOOR_MS);
  const end = performance.now();
  shutUntil = end + Math.min(end - start, MOST_SHUT_MS);
}

/** So many times as long as a turn took, its caller lets the others go first. */
const REST = 10;
/** At most: who has sent much for a good reason isn't kept waiting until others have sent as much. */
const LONGEST_REST_MS = 3_000;
/** What reading a request and answering it cost beside its turn, about. */
const AROUND_MS = 1;
/** Between callers who would let the others go first for about as long, the longest wait decides. */
const ALIKE_MS = 200;

/**
 * A queue for work that is done one piece at a time. Callers take turns, and those who have taken up more
 * time let the others go first, so that neither many requests nor long ones hold them up. Who has `most`
 * requests waiting is refused.
 */
export class Line {
  private isBusy = false;
  private readonly waiting = new Map<string, (() => void)[]>();
  /** Until when callers let the others go first. */
  private readonly yielding = new Map<string, number>();

  constructor(private readonly most: number) {}

  async pass<T>(caller: string, work: () => T | Promise<T>): Promise<T> {
    if (this.isBusy) await this.turnOf(caller);
    this.isBusy = true;
    const start = performance.now();
    try {
      return await work();
    } finally {
      const end = performance.now();
      const before = Math.max(end, this.yielding.get(caller) ?? 0);
      const until = before + (end - start + AROUND_MS) * REST;
      this.yielding.set(caller, Math.min(until, end + LONGEST_REST_MS));
      // New requests are read first, so that they can be next.
      void letIn().then(() => this.callNext(caller));
    }
  }

  private turnOf(caller: string): Promise<void> {
    const own = this.waiting.get(caller) ?? [];
    if (own.length >= this.most) refuse(429, TOO_MANY);
    this.waiting.set(caller, own);
    return new Promise(go => own.push(go));
  }

  private callNext(last: string) {
    const left = this.waiting.get(last);
    // Deleted and set again, the last caller moves to the end of the queue.
    this.waiting.delete(last);
    if (left?.length) this.waiting.set(last, left);
    const now = performance.now();
    for (const [caller, until] of this.yielding) if (until <= now) this.yielding.delete(caller);
    const untilOf = (caller: string) => this.yielding.get(caller) ?? 0;
    let next: string | undefined;
    for (const caller of this.waiting.keys()) {
      if (next === undefined || untilOf(caller) + ALIKE_MS < untilOf(next)) next = caller;
    }
    const go = next === undefined ? undefined : this.waiting.get(next)?.shift();
    if (go) go();
    else this.isBusy = false;
  }
}

/** The requests of signed-in callers wait here for their turns, so that nobody stalls the others. */
export const turns = new Line(1_000);
