import type { Page } from 'playwright-core';

import { median } from './timing';

/** What the fixed work takes on the phone for which the figures are meant. */
const FIXED_WORK_MS = 40;
/** How often it is done before the measured action, and again after it. */
const FIXED_TURNS = 5;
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

/** Runs in the page: what an app does all the time, making records and texts, sorting and finding them. */
function workFixedly() {
  performance.mark('fixed');
  let found = 0;
  for (let round = 0; round < 12; round += 1) {
    const rows = Array.from({ length: 2000 }, (_, at) => ({
      id: `row-${(at * 7919) % 2000}`,
      weight: (at * 31) % 200,
    }));
    rows.sort((a, b) => a.weight - b.weight || (a.id < b.id ? -1 : 1));
    const byId = new Map(rows.map(row => [row.id, { ...row, text: `${row.weight} кг` }]));
    for (const { id } of rows) found += byId.get(id)?.text.length ?? 0;
  }
  return found;
}

async function workOften(page: Page) {
  for (let turn = 0; turn < FIXED_TURNS; turn += 1) await page.evaluate(workFixedly);
}

/**
 * What the page's main thread does during the action, in milliseconds of a slower phone. Only the
 * processor's own time counts, because other programs would make every task a long one; and it counts
 * against a fixed piece of work done just before and after, because the machine's own speed changes.
 */
export async function traceAction(page: Page, action: () => Promise<void>) {
  const browser = page.context().browser();
  if (!browser) throw new Error('The page has no browser');
  await browser.startTracing(page, { categories: ['toplevel', 'blink.user_timing'] });
  // The start of the trace itself keeps the page busy for a moment.
  await page.waitForTimeout(300);
  await workOften(page);
  await page.evaluate(() => performance.mark('begin'));
  await action();
  await page.evaluate(() => performance.mark('end'));
  await workOften(page);
  const { traceEvents: events } = JSON.parse((await browser.stopTracing()).toString()) as {
    traceEvents: TraceEvent[];
  };
  const marks = (mark: string) =>
    events.filter(({ name }) => name === mark).map(({ ts }) => ts / 1000);
  const [begin] = marks('begin');
  const [end] = marks('end');
  if (begin === undefined || end === undefined) throw new Error('The trace lacks an end');
  const main = events.filter(
    ({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain',
  );
  const isMain = ({ pid, tid }: TraceEvent) => main.some(one => one.pid === pid && one.tid === tid);
  const all = events
    .filter(event => event.name === 'ThreadControllerImpl::RunTask' && isMain(event))
    .map(({ ts, dur = 0, tdur = 0 }) => ({
      start: ts / 1000,
      end: (ts + dur) / 1000,
      work: tdur / 1000,
    }));
  const fixed = marks('fixed').flatMap(
    time => all.find(task => task.start <= time && time <= task.end)?.work ?? [],
  );
  const slower = FIXED_WORK_MS / median(fixed);
  const tasks: Task[] = all
    .filter(({ start }) => start >= begin && start < end)
    .map(task => ({ ...task, work: task.work * slower }));
  return { tasks, marks, begin };
}

/** The share of the screen's frames that come while the one before is still being worked on. */
export function droppedFrameShare(tasks: readonly Task[], begin: number, forMs: number): number {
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
export function waitedMs(tasks: readonly Task[], from: number, to: number): number {
  const between = tasks.filter(({ start, end }) => end > from && start < to);
  const idle = between.reduce((left, task) => left - (task.end - task.start), to - from);
  return Math.max(0, idle) + between.reduce((sum, { work }) => sum + work, 0);
}
