import type { Page } from 'playwright-core';

import type { App } from '../../e2e/app';
import { logIn, signUp } from '../../e2e/stage';
import { addLongWorkout } from './longWorkout';
import { traceAction, waitedMs } from './tracing';

/** The time in which the home screen finishes its preparations. */
export const SETTLED_MS = 3000;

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
      // In a task of its own, because the frame is painted only after this function.
      setTimeout(() => performance.mark(mark));
    };
    requestAnimationFrame(look);
  };
}

interface Shown {
  selector: string;
  text?: string;
}

/** Milliseconds from the touch until something shows, on a slow phone. */
export async function measureWait(
  page: Page,
  touch: () => Promise<void>,
  { selector, text }: Shown,
) {
  const { tasks, marks } = await traceAction(page, async () => {
    await page.evaluate(([css, words]) => markWhenShown('shown', css, words), [
      selector,
      text,
    ] as const);
    await touch();
    await page.locator(selector, { hasText: text }).filter({ visible: true }).first().waitFor();
    await page.waitForTimeout(500);
  });
  return waitedMs(tasks, marks('touch')[0] ?? NaN, marks('shown')[0] ?? NaN);
}

/** Somebody who has done a workout of 12 exercises. */
export async function signUpWithWorkout(app: App): Promise<string> {
  const page = await app.newPerson();
  const email = await signUp(page);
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
