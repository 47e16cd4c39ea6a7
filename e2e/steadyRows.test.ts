import { drag, tapTwice } from './finger';
import { openStage, press, untilVisible, until, sleepOnPage } from './stage';
import {
  addSets,
  BENCH,
  leaveAndReturn,
  place,
  pressMatching,
  BARBELL_ROW,
  SQUAT,
  startWorkout,
  tick,
  tickQuickly,
  type,
  unfold,
} from './training';

const stage = openStage();

const PULL_UPS = 'Подтягивания';

test('the first key after the tap stays, however quick it was', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  const cell = page.getByRole('textbox', { name: 'Вес подхода 1' });
  // The old value begins with the same digit as the one that is typed next.
  await type(page, 'Вес подхода 1', '6');
  // The focus and the first digit come in one step, so that no waiting code runs between them.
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
  await untilVisible(page, /^Зажмите часы/);
  expect(await place(firstTick)).toEqual(before);
  await restTimer.click();
  await press(page, 'Добавить подход');
  const twice = async (name: string | RegExp) => {
    await tapTwice(page.getByRole('button', { name }).last());
    await sleepOnPage(page, 400);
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
  // The sheet's button stands over the one that opens the sheet.
  await twice('Сохранить набор');
  await untilVisible(page, /^Набор .* сохранён$/);
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test.each([
  [BENCH, { width: 412, height: 915 }],
  [PULL_UPS, { width: 884, height: 1104 }],
])('quick taps tick one set after another: %s', async (exercise, viewport) => {
  const page = await stage.newcomer('Анна', { viewport });
  await startWorkout(page, exercise, SQUAT);
  if (exercise === BENCH) {
    await type(page, 'Вес подхода 1', '60');
    await page.getByRole('switch', { name: 'Таймер отдыха' }).click();
    await leaveAndReturn(page);
    // The first tick does what this hint teaches.
    await untilVisible(page, /^Отметьте выполненный подход/);
  }
  await addSets(page, 5);
  await tickQuickly(page);
  expect(await page.getByRole('button', { name: /^Отменить подход/ }).count()).toBe(5);
});

test('a press counts though the one before is answered while it is under way', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await page.getByRole('switch', { name: 'Таймер отдыха' }).click();
  await addSets(page, 4);
  const ticks = page.getByRole('button', { name: /^Отметить подход/ });
  const { x, y } = await place(ticks.last());
  await page.mouse.move(x + 10, y + 10);
  await page.mouse.down();
  // So a tab that was just changed repeats a press, and a slow phone answers one.
  await ticks.first().evaluate(button => {
    const { x: clientX, y: clientY } = button.getBoundingClientRect();
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX, clientY }));
  });
  await page.getByRole('button', { name: 'Отменить подход 1' }).waitFor();
  await page.mouse.up();
  await page.getByRole('button', { name: 'Отменить подход 4' }).waitFor();
});

test('rows of scrolled cards stay under the finger too', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH, SQUAT, BARBELL_ROW);
  await type(page, 'Вес подхода 1', '60');
  await press(page, 'Добавить подход');
  const tickOfNext = page.getByRole('button', { name: 'Отметить подход 2 выполненным' });
  await drag(page, [200, 700], [200, 620]);
  const { y } = await place(tickOfNext);
  const stays = async () => expect(Math.abs((await place(tickOfNext)).y - y)).toBeLessThan(3);
  await tick(page, 1);
  await stays();
  await page.getByRole('textbox', { name: 'Вес подхода 2' }).click();
  await stays();
  await page.keyboard.press('Enter');
  await stays();
});

test('nothing moves after the card in work is folded', async () => {
  const page = await stage.newcomer();
  const below = [PULL_UPS, 'Отжимания от пола', 'Становая тяга', 'Жим гантелей сидя', 'Планка'];
  await startWorkout(page, BENCH, SQUAT, BARBELL_ROW, ...below);
  await unfold(page, BARBELL_ROW);
  const fold = page.getByRole('button', { name: `Свернуть «${BARBELL_ROW}»` });
  const { y: atFirst } = await place(fold);
  // The page leaves its beginning, where it would stay anyway.
  await drag(page, [200, 700], [200, 600]);
  const { y } = await place(fold);
  expect(y).toBeLessThan(atFirst);
  await fold.click();
  await sleepOnPage(page, 1000);
  expect((await place(page.getByRole('button', { name: `Развернуть «${BARBELL_ROW}»` }))).y).toBe(
    y,
  );
});

test.each([915, 640])('large steppers stay under the finger in a window %i high', async height => {
  const page = await stage.newcomer('Анна', { viewport: { width: 412, height } });
  const browser = await page.context().newCDPSession(page);
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 24 } });
  await startWorkout(page, BENCH, SQUAT);
  for (const exercise of [SQUAT, BENCH]) {
    await pressMatching(page, new RegExp(`^${exercise}, сделано 0`));
    const more = page.getByRole('button', { name: 'Больше: вес' });
    await more.scrollIntoViewIfNeeded();
    const { x, y } = await place(more);
    for (const weight of ['2,5', '5', '7,5']) {
      await page.touchscreen.tap(x + 20, y + 20);
      const field = page.getByRole('textbox', { name: 'Вес' });
      await until(async () => (await field.inputValue()) === weight);
    }
  }
});

test('what has moved stands still when the screen comes back', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await tick(page, 1);
  await sleepOnPage(page, 1000);
  await page.evaluate(
    "window.moves = []; addEventListener('animationstart', ({ animationName }) => moves.push(animationName))",
  );
  await pressMatching(page, /Добавить упражнение/);
  await page.getByRole('textbox', { name: 'Поиск упражнений' }).waitFor();
  await page.goBack();
  await page.getByRole('button', { name: 'Отменить подход 1' }).waitFor();
  await sleepOnPage(page, 300);
  expect(await page.evaluate('moves')).toEqual([]);
});
