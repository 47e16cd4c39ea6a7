import type { Page } from 'playwright-core';

/** How many times slower than this machine the phone is for which the figures are meant. */
const SLOWER = 4;
export const FRAME_MS = 1000 / 60;

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  /** Microseconds: the start, the length, and how much of it the processor worked. */
  ts: number;
  dur?: number;
  tdur?: number;
  args: { name?: string };
}

export interface Task {
  start: number;
  end: number;
  work: number;
}

/**
 * What the page's main thread does during the action, in milliseconds of a slower phone. Only the
 * processor's own time counts: other programs of this machine would make every task a long one.
 */
export async function traced(page: Page, action: () => Promise<void>) {
  const browser = page.context().browser();
  if (!browser) throw new Error('The page has no browser');
  await browser.startTracing(page, { categories: ['toplevel', 'blink.user_timing'] });
  // The start of the trace itself keeps the page busy for a moment.
  await page.waitForTimeout(300);
  await page.evaluate(() => performance.mark('begin'));
  await action();
  const { traceEvents: events } = JSON.parse((await browser.stopTracing()).toString()) as {
    traceEvents: TraceEvent[];
  };
  const marks = (mark: string) =>
    events.filter(({ name }) => name === mark).map(({ ts }) => ts / 1000);
  const [begin] = marks('begin');
  if (begin === undefined) throw new Error('The trace lacks its beginning');
  const main = events.filter(
    ({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain',
  );
  const isMain = ({ pid, tid }: TraceEvent) => main.some(one => one.pid === pid && one.tid === tid);
  const tasks: Task[] = events
    .filter(event => event.name === 'ThreadControllerImpl::RunTask' && isMain(event))
    .map(({ ts, dur = 0, tdur = 0 }) => ({
      start: ts / 1000,
      end: (ts + dur) / 1000,
      work: (tdur / 1000) * SLOWER,
    }))
    .filter(({ start }) => start >= begin);
  return { tasks, marks, begin };
}

/** The share of the screen's frames that come while the one before is still being worked on. */
export function droppedFrames(tasks: readonly Task[], begin: number, forMs: number): number {
  const work = Array.from({ length: Math.floor(forMs / FRAME_MS) }, () => 0);
  for (const task of tasks) {
    const frame = Math.floor((task.start - begin) / FRAME_MS);
    if (frame in work) work[frame] = (work[frame] ?? 0) + task.work;
  }
  let behind = 0;
  let dropped = 0;
  for (const ms of work) {
    behind = Math.max(0, behind + ms - FRAME_MS);
    if (behind < FRAME_MS) continue;
    behind -= FRAME_MS;
    dropped += 1;
  }
  return dropped / work.length;
}

/** How long somebody with the slower phone waits from one moment to the other. */
export function waited(tasks: readonly Task[], from: number, to: number): number {
  const between = tasks.filter(({ start, end }) => end > from && start < to);
  const idle = between.reduce((left, task) => left - (task.end - task.start), to - from);
  return Math.max(0, idle) + between.reduce((sum, { work }) => sum + work, 0);
}
