import type { BrowserContext, Page } from 'playwright-core';

import { type App, openApp } from '../e2e/app';
import { logIn, press, register } from '../e2e/stage';
import type { Line } from './line';
import { addLongWorkout } from './shared/longWorkout';
import { median } from './shared/timing';
import { traced, waited } from './shared/traced';

const TURNS = 10;
const SETTLED_MS = 3000;
const SLOW_NETWORK = {
  offline: false,
  latency: 60,
  downloadThroughput: 2_000_000,
  uploadThroughput: 2_000_000,
};

declare global {
  /** Marks the frame in which something shows first. */
  var markWhenShown: (mark: string, selector: string, text?: string) => void;
}

/** Runs in the page before the app does. */
function watch() {
  for (const event of ['click', 'beforeinput']) {
    addEventListener(event, () => performance.mark('touch'), true);
  }
  globalThis.markWhenShown = (mark, selector, text = '') => {
    const shows = (element: Element) =>
      element.textContent.startsWith(text) &&
      element.checkVisibility({ visibilityProperty: true, opacityProperty: true });
    const look = () => {
      if (!Array.from(document.querySelectorAll(selector)).some(shows)) {
        requestAnimationFrame(look);
        return;
      }
      // The frame itself is painted after this.
      setTimeout(() => performance.mark(mark));
    };
    requestAnimationFrame(look);
  };
}

interface Shown {
  selector: string;
  text?: string;
}

/** Milliseconds from the touch until something shows, on a phone that is four times slower than this machine. */
async function waitFor(page: Page, touch: () => Promise<void>, { selector, text }: Shown) {
  const { tasks, marks } = await traced(page, async () => {
    await page.evaluate(([css, words]) => markWhenShown('shown', css, words), [
      selector,
      text,
    ] as const);
    await touch();
    await page.locator(selector, { hasText: text }).filter({ visible: true }).first().waitFor();
    await page.waitForTimeout(500);
  });
  return waited(tasks, marks('touch')[0] ?? NaN, marks('shown')[0] ?? NaN);
}

/** Somebody who has done a workout of 12 exercises. */
export async function openDiary(app: App): Promise<string> {
  const page = await app.newPerson();
  await page.goto('/register');
  const email = await register(page, 'Анна');
  await press(page, 'Настроить позже');
  await page.waitForURL('**/workout');
  await page.context().close();
  addLongWorkout(app);
  return email;
}

/** The home, with everything done that follows its start. */
export async function openHome(app: App, email: string): Promise<Page> {
  app.server.db.run(`DELETE FROM workouts WHERE status = 'in_progress'`);
  const page = await app.newPerson();
  // Node's compiler marks functions with a helper that the page lacks.
  await page.context().addInitScript(`globalThis.__name = value => value; (${watch.toString()})()`);
  await logIn(page, email);
  await page.getByRole('button', { name: /^Повторить:/ }).waitFor();
  await page.waitForTimeout(SETTLED_MS);
  return page;
}

export async function repeat(app: App, email: string): Promise<number> {
  const page = await openHome(app, email);
  const tile = page.getByRole('button', { name: /^Повторить:/ });
  await tile.scrollIntoViewIfNeeded();
  const time = await waitFor(page, () => tile.click({ delay: 80 }), {
    selector: '[aria-label="Отметить подход 1 выполненным"]',
  });
  await page.context().close();
  return time;
}

export async function pick(app: App, email: string): Promise<{ opening: number; search: number }> {
  const page = await openHome(app, email);
  const start = page.getByRole('button', { name: 'Начать тренировку' });
  const opening = await waitFor(page, () => start.click({ delay: 80 }), {
    selector: '[role=checkbox]',
  });
  await page.getByRole('textbox', { name: 'Поиск упражнений' }).click();
  await page.waitForTimeout(SETTLED_MS / 2);
  const search = await waitFor(page, () => page.keyboard.type('ж'), {
    selector: 'h1, h2, [role=heading]',
    text: 'Результаты',
  });
  await page.context().close();
  return { opening, search };
}

interface Start {
  time: number;
  kilobytes: number;
}

/** Opens the app again where it has been used before, over 16 Mbit and 60 ms. */
export async function startAgain(context: BrowserContext): Promise<Start> {
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  await network.send('Network.emulateNetworkConditions', SLOW_NETWORK);
  let bytes = 0;
  network.on('Network.loadingFinished', answer => void (bytes += answer.encodedDataLength));
  await page.addInitScript(`markWhenShown('shown', '[aria-label^="Повторить:"]')`);
  const { tasks, marks, begin } = await traced(page, async () => {
    await page.goto('/workout', { waitUntil: 'commit' });
    await page.locator('[aria-label^="Повторить:"]').first().waitFor();
    await page.waitForTimeout(SETTLED_MS / 2);
  });
  await page.close();
  return { time: waited(tasks, begin, marks('shown')[0] ?? NaN), kilobytes: bytes / 1000 };
}

export default async function waits(): Promise<Line[]> {
  const app = await openApp();
  try {
    const email = await openDiary(app);
    const times = { repeat: [] as number[], opening: [] as number[], search: [] as number[] };
    for (let turn = 0; turn < TURNS; turn += 1) {
      times.repeat.push(await repeat(app, email));
      const { opening, search } = await pick(app, email);
      times.opening.push(opening);
      times.search.push(search);
    }
    const line = (name: string, all: number[], limit: number): Line => ({
      name,
      value: median(all),
      unit: 'ms',
      limit,
    });
    return [
      line('Repeat of 12 exercises: first set shows after', times.repeat, 300),
      line('Exercise picker: first rows show after', times.opening, 300),
      line('First letter of a search: results show after', times.search, 150),
    ];
  } finally {
    await app.close();
  }
}
