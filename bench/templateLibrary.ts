import type { Locator, Page } from 'playwright-core';

import { type App, openApp } from '../e2e/app';
import { swipe } from '../e2e/finger';
import { signUp } from '../e2e/stage';
import { systemTemplates } from '../server/training/systemTemplates';
import { storeTemplate } from '../server/training/templates';
import type { Line } from './line';
import { addOldWorkouts } from './shared/oldWorkouts';
import { median } from './shared/timing';
import { traceAction } from './shared/tracing';

export const whoBenefits = 'veterans';

const HISTORY = 5_000;
const OWN_TEMPLATES = 300;
const TURNS = 9;
const SCREENS = 8;
const LONG_TASK_MS = 50;

/** Gives the server's only diary copies of the built-in templates as its owner's own. */
function addOwnTemplates({ server: { db } }: App) {
  const owner = db.one<{ id: string }>('SELECT id FROM users')?.id ?? '';
  for (let index = 0; index < OWN_TEMPLATES; index += 1) {
    const copied = systemTemplates[index % systemTemplates.length];
    storeTemplate(db, {
      id: `own${index}`,
      owner_id: owner,
      issued_to: null,
      name: `${copied?.name} ${index}`,
      focus: copied?.focus ?? null,
      note: null,
      split: null,
      level: null,
      source_template_id: null,
      created_at: new Date(index).toISOString(),
      deleted_at: null,
      lines: copied?.exercises ?? [],
    });
  }
}

/** The longest task that each of the taps has caused. */
async function longestTasks(page: Page, taps: () => Promise<void>): Promise<number[]> {
  const { tasks, marks } = await traceAction(page, taps);
  return marks('tap').map(time => {
    const caused = tasks.filter(({ start, end }) => end > time && start < time + 900);
    return Math.max(...caused.map(({ work }) => work));
  });
}

async function tap(page: Page, target: Locator) {
  await target.click();
  await page.waitForTimeout(1000);
}

/** How many figures come into the page while somebody scrolls back through what he has seen. */
async function drawnAgain(page: Page): Promise<number> {
  const scroll = async (way: 1 | -1) => {
    for (let step = 0; step < SCREENS * 2; step += 1) {
      await swipe(page, [200, 500 + way * 200], [200, 500 - way * 200]);
    }
  };
  await page.evaluate(() => {
    const counter = globalThis as unknown as { figures: number };
    counter.figures = 0;
    new MutationObserver(changes => {
      for (const { addedNodes } of changes) {
        for (const node of addedNodes) {
          if (node instanceof Element) counter.figures += node.querySelectorAll('img, svg').length;
        }
      }
    }).observe(document.body, { childList: true, subtree: true });
  });
  /**
   * Waits until no new figures come: the list draws rows ahead for a while, which would count as
   * drawn again.
   */
  const figuresAtRest = async () => {
    for (let before = -1; ;) {
      const now = await page.evaluate(() => (globalThis as unknown as { figures: number }).figures);
      if (now === before) return now;
      before = now;
      await page.waitForTimeout(3000);
    }
  };
  await scroll(1);
  const drawn = await figuresAtRest();
  if (drawn === 0) throw new Error('No figures came into the page');
  await scroll(-1);
  return (await figuresAtRest()) - drawn;
}

/** The library of somebody who has trained for years, on a slow phone. */
export default async function library(): Promise<Line[]> {
  const app = await openApp();
  try {
    const page = await app.newPerson();
    await page.addInitScript(
      `addEventListener('click', ({ detail }) => detail > 0 && performance.mark('tap'), true)`,
    );
    await signUp(page);
    addOldWorkouts(app, HISTORY);
    addOwnTemplates(app);
    await page.goto('/workout');
    const open = page.getByRole('button', { name: 'Все наборы' });
    await open.waitFor();
    await page.waitForTimeout(3000);

    // Offline, because the trace copies and decodes every answer of the server, which would count
    // too.
    await page.context().setOffline(true);
    const opening = await longestTasks(page, async () => {
      for (let turn = 0; turn < TURNS; turn += 1) {
        await tap(page, open);
        await page.waitForURL('**/sets?*');
        await page.getByText('От тренера').or(page.getByText('Мои')).first().waitFor();
        await page.goBack();
        await page.waitForTimeout(700);
      }
    });
    await tap(page, open);
    const again = await drawnAgain(page);
    const chips = page.getByRole('radio', { name: /^(Верх|Push|Кардио|Все$)/ });
    // The filters stand under the user's own templates, so the page is scrolled down to them.
    while (!(await chips.first().isVisible())) {
      await swipe(page, [200, 700], [200, 200]);
      await page.waitForTimeout(100);
    }
    await chips.first().scrollIntoViewIfNeeded();
    await page.waitForTimeout(3000);
    const filtering = await longestTasks(page, async () => {
      for (let turn = 0; turn < TURNS; turn += 1) await tap(page, chips.nth(turn % 3));
    });
    return [
      {
        name: `Longest task of opening the library of ${OWN_TEMPLATES} own templates`,
        value: median(opening),
        unit: 'ms',
        limit: LONG_TASK_MS,
      },
      {
        name: 'Longest task of a filter of the library',
        value: median(filtering),
        unit: 'ms',
        limit: LONG_TASK_MS,
      },
      { name: 'Figures drawn again by scrolling back', value: again, limit: 0 },
    ];
  } finally {
    await app.close();
  }
}
