import type { Page } from 'playwright-core';

import { openStage, press } from './stage';
import { hold, lift, place, startWorkout, type } from './training';

const stage = openStage();

const BENCH = 'Жим штанги лёжа';
const SQUAT = 'Приседания со штангой';
const ROW = 'Тяга штанги в наклоне';
const PULL_UPS = 'Подтягивания';

const seen = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor();
const tick = (page: Page, set: number) => press(page, `Отметить подход ${set} выполненным`);
const next = (page: Page, name: RegExp) => page.getByRole('button', { name }).click();

test('a workout from the first weight to the summary, with a reload during the rest', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH, SQUAT);
  await page.getByRole('switch', { name: 'Таймер отдыха' }).click();
  await press(page, 'Впишите вес');
  await page.keyboard.type('60');
  await page.keyboard.press('Enter');
  await press(page, 'Добавить подход');
  await next(page, /^Записать подход 1/);

  const clock = page.getByRole('timer');
  await seen(page, /^Ещё 1:[0-2]\d/);
  await press(page, 'Добавить 30 секунд к отдыху');
  await seen(page, /^Ещё 1:[3-5]\d/);
  await page.reload();
  await clock.waitFor();
  expect(await clock.innerText()).toMatch(/^Ещё 1:[3-5]\d/);
  // The weight went on to the next set of the same exercise, whose card is open.
  expect(await page.getByRole('textbox', { name: 'Вес подхода 2' }).inputValue()).toBe('60');
  await press(page, 'Пропустить отдых');

  await press(page, 'Завершить');
  await seen(page, '1 подход с числами без галочки');
  await press(page, 'Засчитать');
  await page.waitForURL('**/workout-summary?finished=1');
  await seen(page, 'Тренировка завершена');
  await seen(page, /^1\s200$/);
});

test('one exercise dropped on another makes a superset, which is done in rounds', async () => {
  const page = await stage.newcomer('Анна', { viewport: { width: 412, height: 1100 } });
  await startWorkout(page, BENCH, SQUAT, ROW);
  await lift(page, page.getByText(ROW, { exact: true }).first());
  const target = await place(page.getByText(SQUAT, { exact: true }).last());
  await page.mouse.move(target.x, target.y + target.height, { steps: 15 });
  await seen(page, 'новый');
  await page.mouse.up();
  await seen(page, `Суперсет А: ${SQUAT}, ${ROW}`);
  await press(page, 'Вернуть');
  await page.getByRole('button', { name: `Действия с «${ROW}»` }).click();
  await next(page, /^Объединить в суперсет/);
  await page.getByRole('radio', { name: SQUAT }).click();
  await press(page, 'Объединить');
  await page.getByRole('radiogroup').waitFor({ state: 'detached' });

  await press(page, 'Развернуть суперсет А');
  for (const member of ['А1', 'А2']) {
    await page.getByRole('textbox', { name: new RegExp(`^Вес.*${member}`) }).click();
    await page.keyboard.type('40');
    await page.keyboard.press('Enter');
  }
  await next(page, /^Записать А1/);
  await next(page, /^Следующий: А2/);
  await next(page, /^Записать А2/);
  await page.getByRole('button', { name: /^Круг.1 сделан/ }).waitFor();

  await press(page, 'Добавить круг');
  await press(page, 'Добавить круг');
  await tickQuickly(page);
  await page.getByRole('button', { name: /^Круг.3 сделан/ }).waitFor();
});

test('the first key after the tap stays, however quick it was', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  const cell = page.getByRole('textbox', { name: 'Вес подхода 1' });
  // What stands there begins like what is typed.
  await type(page, 'Вес подхода 1', '6');
  // Both in one go: nothing that waits gets its turn between them.
  await cell.evaluate((field: HTMLElement) => {
    field.focus();
    document.execCommand('insertText', false, '6');
  });
  await page.keyboard.type('0');
  expect(await cell.inputValue()).toBe('60');
});

test('rows stay under the finger, and one that hits twice presses once', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  const firstTick = page.getByRole('button', { name: 'Отметить подход 1 выполненным' });
  const before = await place(firstTick);
  await type(page, 'Вес подхода 1', '60');
  expect(await place(firstTick)).toEqual(before);
  const restTimer = page.getByRole('switch', { name: 'Таймер отдыха' });
  await restTimer.click();
  await seen(page, /^Зажмите часы/);
  expect(await place(firstTick)).toEqual(before);
  await restTimer.click();
  await press(page, 'Добавить подход');
  const twice = async (name: string | RegExp) => {
    const box = await place(page.getByRole('button', { name }).last());
    // Not a click of Playwright: it would wait until the button can be pressed again.
    await page.mouse.click(box.x + box.width / 2, box.y + box.height / 2, {
      clickCount: 2,
      delay: 40,
    });
    await page.waitForTimeout(400);
  };
  await twice('Отметить подход 1 выполненным');
  await page.getByRole('button', { name: 'Отменить подход 1' }).waitFor();
  await twice(/^Записать подход 2/);
  await page.getByRole('button', { name: 'Отменить подход 2' }).waitFor();
  expect(await page.getByRole('textbox', { name: 'Вес подхода 3' }).count()).toBe(0);

  await twice(`Действия с «${BENCH}»`);
  await twice('Убрать из тренировки');
  await page.getByRole('button', { name: 'Убрать', exact: true }).waitFor();
  await page.keyboard.press('Escape');

  await press(page, 'Завершить');
  await page.getByRole('dialog').getByRole('button', { name: 'Завершить' }).click();
  await press(page, 'Сохранить как набор');
  await page.getByRole('textbox', { name: 'Название набора' }).waitFor();
  // Its button stands over the one that opens the sheet.
  await twice('Сохранить набор');
  await seen(page, /^Набор .* сохранён$/);
  expect(await page.getByRole('dialog').count()).toBe(0);
});

/** Taps where the ticks of all open sets stood at first. */
async function tickQuickly(page: Page) {
  const ticks = page.getByRole('button', { name: /^Отметить (подход|выполненным)/ });
  await place(ticks.last());
  const boxes = await Promise.all((await ticks.all()).map(button => button.boundingBox()));
  for (const box of boxes) {
    if (box) await page.mouse.click(box.x + box.width / 2, box.y + box.height / 2);
    await page.waitForTimeout(600);
  }
  expect(await ticks.count()).toBe(0);
}

test.each([
  [BENCH, { width: 412, height: 915 }],
  [PULL_UPS, { width: 884, height: 1104 }],
])('quick taps tick one set after another: %s', async (exercise, viewport) => {
  const page = await stage.newcomer('Анна', { viewport });
  await startWorkout(page, exercise, SQUAT);
  if (exercise === BENCH) {
    await type(page, 'Вес подхода 1', '60');
    await page.getByRole('switch', { name: 'Таймер отдыха' }).click();
    // The first tick does what this hint teaches.
    await seen(page, /^Отметьте выполненный подход/);
  }
  for (let set = 1; set < 5; set += 1) await press(page, 'Добавить подход');
  await tickQuickly(page);
  expect(await page.getByRole('button', { name: /^Отменить подход/ }).count()).toBe(5);
  const hint = page.getByText(/^(Перед завершением|Нажмите на.часы)/);
  const text = await hint.innerText();
  await press(page, 'Понятно');
  // An answer counts at once.
  await page.getByText(text).waitFor({ state: 'detached', timeout: 2500 });
});

test('rows of scrolled cards stay under the finger too', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH, SQUAT, ROW);
  await type(page, 'Вес подхода 1', '60');
  await press(page, 'Добавить подход');
  await seen(page, /^Отметьте выполненный подход/);
  const tickOfNext = page.getByRole('button', { name: 'Отметить подход 2 выполненным' });
  await tickOfNext.hover();
  await page.mouse.wheel(0, 60);
  const { y } = await place(tickOfNext);
  const stays = async () => expect(Math.abs((await place(tickOfNext)).y - y)).toBeLessThan(3);
  await tick(page, 1);
  await stays();
  await page.getByRole('textbox', { name: 'Вес подхода 2' }).click();
  await stays();
  await page.keyboard.press('Enter');
  await stays();
});

test.each([915, 640])('large steppers stay under the finger in a window %i high', async height => {
  const page = await stage.newcomer('Анна', { viewport: { width: 412, height } });
  const browser = await page.context().newCDPSession(page);
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 24 } });
  await startWorkout(page, BENCH, SQUAT);
  for (const exercise of [SQUAT, BENCH]) {
    await next(page, new RegExp(`^${exercise}, сделано 0`));
    const more = page.getByRole('button', { name: 'Больше: вес' });
    await more.hover();
    const { x, y } = await place(more);
    for (const weight of ['2,5', '5', '7,5']) {
      await page.mouse.click(x + 20, y + 20);
      await page.waitForTimeout(400);
      expect(await page.getByRole('textbox', { name: 'Вес' }).inputValue()).toBe(weight);
    }
  }
});

test('a removed set and a replaced exercise come back', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH, SQUAT);
  await press(page, 'Добавить подход');
  await type(page, 'Вес подхода 1', '60');
  await tick(page, 1);

  await hold(page, page.getByLabel(/^Подход 2/).first());
  await press(page, 'Удалить подход');
  await seen(page, 'Подход 2 удалён');
  await press(page, 'Вернуть');
  await page.getByRole('textbox', { name: 'Вес подхода 2' }).waitFor();

  await press(page, `Действия с «${BENCH}»`);
  await next(page, /^Заменить упражнение/);
  await next(page, /^Заменить на «Жим гантелей лёжа»/);
  await seen(page, `вместо: ${BENCH}`);
  await press(page, 'Вернуть');
  await page.getByRole('button', { name: 'Отметить подход 2 выполненным' }).waitFor();
  expect(await page.getByText(`вместо: ${BENCH}`).count()).toBe(0);
});

test('without a network from the second set to the summary nothing is lost', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await tick(page, 1);
  await page.waitForResponse(answer => answer.request().method() === 'PUT' && answer.ok());

  await page.context().setOffline(true);
  await next(page, /^Добавить подход/);
  await type(page, 'Вес подхода 2', '62,5');
  await tick(page, 2);
  await seen(page, /Нет связи/);
  await press(page, 'Завершить');
  await page.getByRole('dialog').getByRole('button', { name: 'Завершить' }).click();
  await seen(page, 'Тренировка завершена');

  await page.context().setOffline(false);
  await page.waitForResponse(answer => answer.request().method() === 'PUT' && answer.ok());
  const stored = stage.app.server.db.all<{ status: string; completed_sets: number }>(
    'SELECT status, completed_sets FROM workouts ORDER BY updated_at DESC LIMIT 1',
  );
  expect(stored).toEqual([{ status: 'done', completed_sets: 2 }]);
});

test('Enter pressed twice cancels no workout, and a question goes with its page', async () => {
  const page = await stage.newcomer();
  const browser = await page.context().newCDPSession(page);
  // Answers of this size stand under one another.
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 24 } });
  await page.reload();
  await next(page, /^Начать/);
  await page.getByRole('textbox', { name: 'Поиск упражнений' }).fill(BENCH);
  await page.getByRole('checkbox', { name: BENCH }).first().click();
  await next(page, /^Добавить/);
  const question = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Отменить тренировку' }).focus();
  await page.keyboard.press('Enter');
  await question.getByRole('button', { name: 'Удалить' }).waitFor();
  await page.keyboard.press('Enter');
  await question.waitFor({ state: 'detached' });

  await press(page, 'Отменить тренировку');
  await question.waitFor();
  await page.goBack();
  await question.waitFor({ state: 'detached' });
  await seen(page, /^Продолжить/);
});

test('a wide window has the list beside one card, which opens at its top', async () => {
  const page = await stage.newcomer('Анна', { viewport: { width: 884, height: 650 } });
  await startWorkout(page, BENCH, SQUAT);
  for (const name of [SQUAT, BENCH, SQUAT]) {
    await next(page, new RegExp(`^${name}, сделано 0`));
    await page.getByRole('button', { name: `Действия с «${name}»` }).waitFor();
    const menus = page.getByRole('button', { name: /^Действия с «/ });
    expect(await menus.count()).toBe(1);
    expect((await menus.boundingBox())?.y).toBeGreaterThan(0);
    for (let set = 1; set < 9; set += 1) await press(page, 'Добавить подход');
  }
});

test('a keyboard on the screen leaves the layout of a tablet and the open cell alone', async () => {
  const window = { width: 1104, height: 884 };
  const page = await stage.newcomer('Анна', { viewport: window, hasTouch: true, isMobile: true });
  await startWorkout(page, BENCH);
  const cell = page.getByRole('textbox', { name: 'Вес подхода 1' });
  await cell.tap();
  await page.setViewportSize({ ...window, height: 484 });
  await place(cell);
  await page.keyboard.type('60');
  expect(await cell.inputValue()).toBe('60');
});
