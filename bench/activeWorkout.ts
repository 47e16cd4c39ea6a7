import type { Page } from 'playwright-core';

import { type App, openApp } from '../e2e/app';
import { press, register } from '../e2e/stage';
import { lift, startWorkout, type, unfold } from '../e2e/training';
import type { Line } from './line';

const HISTORY = 5_000;
const SETS = 5;
const TICKED = 6;
const EXERCISES = [
  'Жим штанги лёжа',
  'Приседания со штангой',
  'Тяга штанги в наклоне',
  'Жим штанги стоя',
  'Румынская тяга со штангой',
  'Подъём штанги на бицепс',
  'Выпады со штангой',
  'Становая тяга сумо',
  'Тяга Пендлея',
  'Шраги со штангой',
  'Ягодичный мост со штангой',
  'Трастеры со штангой',
];
const SLOWER = 4;
const FRAME_MS = 1000 / 60;

/** What the page notes while it is watched. */
interface Notes {
  tapped: number;
  longTasks: number[];
  frames: number[];
  drawn: number;
}
declare const notes: Notes;

/** As much of a drawn component as the browser's developer tools look at. */
interface Fiber {
  tag: number;
  flags: number;
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
}

/** Runs in the page before the app does. */
function watch() {
  const seen: Notes = { tapped: 0, longTasks: [], frames: [], drawn: 0 };
  addEventListener('click', () => (seen.tapped = performance.now()), true);
  new PerformanceObserver(list => {
    seen.longTasks.push(...list.getEntries().map(entry => entry.startTime + entry.duration));
  }).observe({ type: 'longtask' });
  requestAnimationFrame(function next(time) {
    seen.frames.push(time);
    requestAnimationFrame(next);
  });

  const FUNCTIONS = [0, 11, 14, 15];
  const PERFORMED_WORK = 1;
  const count = (fiber: Fiber) => {
    const before = fiber.alternate;
    const worked = !before || (fiber.flags & PERFORMED_WORK) !== 0;
    if (worked && FUNCTIONS.includes(fiber.tag)) seen.drawn += 1;
    if (before && before.child === fiber.child) return;
    for (let child = fiber.child; child; child = child.sibling) count(child);
  };
  Object.assign(globalThis, {
    notes: seen,
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      renderers: new Map(),
      inject: () => 1,
      onCommitFiberRoot: (_: number, root: { current: Fiber }) => count(root.current),
      onCommitFiberUnmount: () => {},
      onPostCommitFiberRoot: () => {},
    },
  });
}

const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;

/** Somebody who has trained every day for years, in the middle of a long workout. */
async function openWorkout(app: App): Promise<Page> {
  const page = await app.newPerson();
  // Node's compiler marks functions with a helper that the page lacks.
  await page.addInitScript(`globalThis.__name = value => value; (${watch.toString()})()`);
  await page.goto('/register');
  await register(page, 'Анна');
  await press(page, 'Настроить позже');
  await page.waitForURL('**/workout');
  app.server.db.run(
    `WITH RECURSIVE days (day) AS (SELECT 1 UNION ALL SELECT day + 1 FROM days WHERE day < ?)
     INSERT INTO workouts (id, profile_id, source_template_known, status, started_at, finished_at,
       updated_at, version, exercise_count, completed_sets, volume_kg, cardio_duration_s,
       cardio_distance_m, stored_at, moment, exercises)
     SELECT 'old' || day, profiles.id, 1, 'done', at, at, at, 1, 5, 20, 5000, 0, 0, at, at, '[]'
     FROM profiles, (SELECT day, strftime('%Y-%m-%dT10:00:00.000Z', 'now', -day || ' days') AS at FROM days)`,
    HISTORY,
  );
  await startWorkout(page, ...EXERCISES);
  await page.getByRole('switch', { name: 'Таймер отдыха' }).click();
  for (const [index, name] of EXERCISES.entries()) {
    if (index > 0) await unfold(page, name);
    for (let set = 1; set < SETS; set += 1) await press(page, 'Добавить подход');
    await type(page, 'Вес подхода 1', '60');
    await press(page, `Свернуть «${name}»`);
  }
  await unfold(page, EXERCISES[0] ?? '');
  return page;
}

/** The clicks go to places, not to elements: looking for an element would keep the page busy. */
async function tickSets(page: Page) {
  const longTasks: number[] = [];
  const drawn: number[] = [];
  for (let exercise = 0; exercise < TICKED; exercise += 1) {
    for (let set = 1; set <= SETS; set += 1) {
      const button = page.getByRole('button', { name: `Отметить подход ${set} выполненным` });
      await button.scrollIntoViewIfNeeded();
      const box = await button.boundingBox();
      if (!box) throw new Error('The set is not in sight');
      await page.waitForTimeout(300);
      await page.evaluate(() => void (notes.drawn = 0));
      await page.mouse.click(box.x + box.width / 2, box.y + box.height / 2);
      await page.waitForTimeout(400);
      const { tapped, longTasks: ends, drawn: components } = await page.evaluate(() => notes);
      longTasks.push(ends.filter(end => end > tapped && end < tapped + 400).length);
      drawn.push(components);
    }
    await page.getByRole('button', { name: /^Дальше/ }).click();
    await page.waitForTimeout(500);
  }
  return { longTasks: median(longTasks), drawn: median(drawn) };
}

async function rest(page: Page): Promise<number> {
  const seconds = 5;
  await page.waitForTimeout(1500);
  await page.evaluate(() => void (notes.drawn = 0));
  await page.waitForTimeout(seconds * 1000);
  return (await page.evaluate(() => notes.drawn)) / seconds;
}

/** The share of frames that the browser had no time for. */
async function drag(page: Page): Promise<number> {
  const title = page.getByText(EXERCISES[8] ?? '', { exact: true }).first();
  await title.scrollIntoViewIfNeeded();
  await lift(page, title);
  await page.waitForTimeout(300);
  await page.evaluate(() => void (notes.frames = []));
  const end = Date.now() + 3000;
  while (Date.now() < end) {
    const way = (end - Date.now()) / 3000;
    await page.mouse.move(120, 500 + 250 * Math.sin(way * 4 * Math.PI));
    await page.waitForTimeout(8);
  }
  const frames = await page.evaluate(() => notes.frames);
  await page.mouse.up();
  const time = (frames.at(-1) ?? 0) - (frames[0] ?? 0);
  return 1 - (frames.length - 1) / (time / FRAME_MS);
}

/** The running workout on a phone that is four times slower than this machine. */
export default async function activeWorkout(): Promise<Line[]> {
  const app = await openApp();
  try {
    const page = await openWorkout(app);
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    const ticks = await tickSets(page);
    await press(page, `Отметить подход 1 выполненным`);
    const restDrawn = await rest(page);
    const dropped = await drag(page);
    return [
      { name: 'Long tasks after a tick, median of 30', value: ticks.longTasks, limit: 0 },
      { name: 'Components drawn by a tick, median of 30', value: ticks.drawn },
      { name: 'Components drawn in a second of rest', value: restDrawn },
      { name: 'Dropped frames of a drag', value: dropped * 100, unit: '%', limit: 10 },
    ];
  } finally {
    await app.close();
  }
}
