import type { Locator } from 'playwright-core';

import { logInAs, openStage, press, until } from './stage';
import { BENCH, comeBack, pressLike, SQUAT, startWorkout, tick, type } from './training';

const stage = openStage({ demo: true });
const SMALL = { width: 360, height: 640 };
const ON_ITS_SIDE = { width: 640, height: 360 };

/** Nothing lies over it, and nothing of it is scrolled away. */
const inSight = (control: Locator) =>
  until(() =>
    control.evaluate(element => {
      const { x, width, top, bottom } = element.getBoundingClientRect();
      return [top + 4, bottom - 4].every(y =>
        element.contains(document.elementFromPoint(x + width / 2, y)),
      );
    }),
  );

test('a running workout opens at its next set, and stays there when the phone is turned', async () => {
  const page = await stage.newcomer('Анна', { viewport: SMALL });
  await startWorkout(page, BENCH, SQUAT);
  await type(page, 'Вес подхода 1', '60');
  await tick(page, 1);
  await pressLike(page, /^Дальше/);
  await type(page, 'Вес подхода 1', '60');
  for (let set = 1; set < 5; set += 1) {
    await tick(page, set);
    await pressLike(page, /^Добавить подход/);
  }
  const next = page.getByRole('button', { name: 'Отметить подход 5 выполненным' });
  await comeBack(page);
  await inSight(next);
  await page.reload();
  await inSight(next);
  for (const window of [ON_ITS_SIDE, SMALL]) {
    await page.setViewportSize(window);
    await inSight(next);
  }
});

test('large letters leave the next set in sight below what the coach wrote', async () => {
  const page = await stage.newPerson({ viewport: SMALL });
  const browser = await page.context().newCDPSession(page);
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 24 } });
  await logInAs(page, 'ilya');
  await press(page, 'Начать');
  await inSight(page.getByRole('button', { name: 'Больше: вес' }));
  await page.setViewportSize(ON_ITS_SIDE);
  await inSight(page.getByRole('button', { name: 'Больше: вес' }));
});
