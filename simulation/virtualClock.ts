const HOUR = 3_600_000;
/** How long a diary is now and then left alone. */
export const LONG_WAITS_MS = [4 * HOUR, 24 * HOUR, 3 * 24 * HOUR, 14 * 24 * HOUR];

interface Waiting {
  at: number;
  run: () => void;
  /** A timer of an app: it stands still while the phone sleeps. */
  isOfApp: boolean;
}

/** Longer times pass while the phones sleep, but for so long at the beginning and at the end. */
const MAX_AWAKE_MS = 2 * HOUR;
const AWAKE_MS = 180_000;

let told = 0;

/** Ends the story before, whose test may have run out of time and given it up half-way. */
export function beginStory() {
  told += 1;
}

/** Time that passes only when a story says so. */
export class VirtualClock {
  private readonly story = told;
  time = Date.parse('2024-05-15T10:00:00.000Z');
  private waiting: Waiting[] = [];

  readonly now = () => this.time;

  readonly after = (ms: number, run: () => void, isOfApp = false) => {
    const one = { at: this.time + ms, run, isOfApp };
    this.enqueue(one);
    return () => {
      const place = this.waiting.indexOf(one);
      if (place >= 0) this.waiting.splice(place, 1);
    };
  };

  private enqueue(one: Waiting) {
    const later = this.waiting.findIndex(other => other.at > one.at);
    if (later < 0) this.waiting.push(one);
    else this.waiting.splice(later, 0, one);
  }

  /** The phone's clock is set back; its timers run on as before. */
  setBack(ms: number) {
    this.time -= ms;
    for (const one of this.waiting) one.at -= ms;
  }

  sleep(ms: number): Promise<void> {
    return new Promise(wake => this.after(ms, wake));
  }

  /** Lets everything happen that is due until then. */
  async pass(ms: number): Promise<void> {
    const end = this.time + ms;
    const awakeMs = ms > MAX_AWAKE_MS ? AWAKE_MS : ms;
    const [sleepsFrom, wakesAt] = [this.time + awakeMs, end - awakeMs];
    await this.settled();
    for (let next = this.waiting[0]; next && next.at <= end; next = this.waiting[0]) {
      this.waiting.shift();
      if (next.isOfApp && next.at > sleepsFrom && next.at < wakesAt) {
        next.at = wakesAt;
        this.enqueue(next);
        continue;
      }
      this.time = Math.max(this.time, next.at);
      next.run();
      await this.settled();
    }
    this.time = end;
  }

  private async settled(): Promise<void> {
    await flushPromises();
    // A story that was given up stands still for ever: it would share its ids with the next.
    if (this.story !== told) await new Promise(() => undefined);
  }
}

/** Resolves when every promise that can go on has gone on. */
export function flushPromises(): Promise<void> {
  return new Promise(done => setImmediate(done));
}
