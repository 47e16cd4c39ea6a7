import type { Page } from 'playwright-core';

import { openApp } from '../e2e/app';
import { middleOf, tapSlowly } from '../e2e/finger';
import type { Line } from './line';
import { median } from './shared/timing';
import { droppedFrameShare, traceAction, waitedMs } from './shared/tracing';

export const whoBenefits = 'newcomers';

const PEOPLE = 5;
/** What each question is answered with; the others may stay as they are. */
const ANSWERS = [null, 'Мужской', null, /Только начинаю/, 'Стать сильнее', null];
const CHANGE_MS = 500;

/** Runs in the page before the app does. */
function watch() {
  // A click made with the keyboard has `detail` 0 and is no tap.
  addEventListener('click', ({ detail }) => detail > 0 && performance.mark('tap'), true);
}

async function tap(page: Page, name: string) {
  const button = page.getByRole('button', { name, exact: true }).filter({ visible: true });
  await tapSlowly(page, await middleOf(button));
}

const asks = (page: Page, step: number) =>
  page.getByText(`Шаг ${step} из 7`).filter({ visible: true }).waitFor();

/** Somebody new answers the questions on a slow phone. */
export default async function firstMinutes(): Promise<Line[]> {
  const app = await openApp();
  try {
    const opening: number[] = [];
    const dropped: number[] = [];
    for (let person = 0; person < PEOPLE; person += 1) {
      const page = await app.newPerson();
      await page.addInitScript(`(${watch.toString()})()`);
      await page.goto('/');
      await page.getByRole('button', { name: 'Начать' }).waitFor();
      const first = await traceAction(page, async () => {
        await tap(page, 'Начать');
        await asks(page, 1);
        await page.evaluate(() => performance.mark('question'));
      });
      opening.push(
        waitedMs(first.tasks, first.marks('tap')[0] ?? NaN, first.marks('question')[0] ?? NaN),
      );

      const { tasks, marks } = await traceAction(page, async () => {
        for (const [index, answer] of ANSWERS.entries()) {
          await asks(page, index + 1);
          await page.waitForTimeout(1500);
          if (answer) {
            await page
              .getByRole('radio', { name: answer })
              .filter({ visible: true })
              .press('Enter');
            await page.waitForTimeout(500);
          }
          await tap(page, 'Продолжить');
          // A fixed time, because looking for the next question would count as work of the page.
          await page.waitForTimeout(CHANGE_MS);
        }
      });
      const changes = marks('tap').map(time => droppedFrameShare(tasks, time, CHANGE_MS));
      dropped.push(changes.reduce((sum, share) => sum + share, 0) / changes.length);
      await page.context().close();
    }
    return [
      {
        name: 'From the first tap to the first question',
        value: median(opening),
        unit: 'ms',
        limit: 1000,
      },
      {
        name: 'Dropped frames of a change of question',
        value: median(dropped) * 100,
        unit: '%',
        limit: 10,
      },
    ];
  } finally {
    await app.close();
  }
}
