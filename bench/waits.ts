/*
 * Measures how long somebody waits after a tap or a typed letter until the screen shows the
 * result. One account with a finished workout serves all the turns; each turn runs `repeat` and
 * then `pick`, and both open a home page of their own and close its context. `waits` gathers the
 * times and reports their medians.
 */
import { type App, openApp } from '../e2e/app';
import { middleOf, tapSlowly } from '../e2e/finger';
import type { Line } from './line';
import { median } from './shared/timing';
import { signUpWithWorkout, openHome, SETTLED_MS, measureWait } from './shared/waiting';

export const whoBenefits = 'athletes';

const TURNS = 5;

async function repeat(app: App, email: string): Promise<number> {
  // Opening the home deletes workouts in progress, so the one that an earlier turn began does not
  // carry over into this one.
  const page = await openHome(app, email);
  const tile = page.getByRole('button', { name: /^Повторить:/ });
  // The place is found before the measurement, which leaves only the tap itself to be done inside
  // the trace.
  const at = await middleOf(tile);
  const time = await measureWait(page, () => tapSlowly(page, at), {
    selector: '[aria-label="Отметить подход 1 выполненным"]',
  });
  await page.context().close();
  return time;
}

async function pick(app: App, email: string): Promise<{ opening: number; search: number }> {
  const page = await openHome(app, email);
  const start = await middleOf(page.getByRole('button', { name: 'Начать тренировку' }));
  const opening = await measureWait(page, () => tapSlowly(page, start), {
    selector: '[role=checkbox]',
  });
  // This click comes before the second trace starts. Inside that trace the first touch is
  // therefore the typed letter, and the wait counts from there.
  await page.getByRole('textbox', { name: 'Поиск упражнений' }).click();
  await page.waitForTimeout(SETTLED_MS / 2);
  const search = await measureWait(page, () => page.keyboard.type('ж'), {
    selector: 'h1, h2, [role=heading]',
    text: 'Результаты',
  });
  await page.context().close();
  return { opening, search };
}

export default async function waits(): Promise<Line[]> {
  const app = await openApp();
  try {
    const email = await signUpWithWorkout(app);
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
      line('Repeat of 12 exercises: first set shows after', times.repeat, 400),
      line('Exercise picker: first rows show after', times.opening, 400),
      line('First letter of a search: results show after', times.search, 200),
    ];
  } finally {
    await app.close();
  }
}
