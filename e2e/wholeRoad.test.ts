import type { Page } from 'playwright-core';

import {
  button,
  confirm,
  logIn,
  openStage,
  press,
  untilVisible,
  visibleText,
  signUp,
  until,
} from './stage';

const stage = openStage();

const TITLE = 'Грудь и спина';

async function pick(page: Page, words: string, exercise: string) {
  await page.getByRole('textbox', { name: 'Поиск упражнений' }).fill(words);
  await page.getByRole('checkbox', { name: exercise, exact: true }).click();
}

/** Leaves the summary for the home screen. */
async function finish(page: Page) {
  await press(page, 'Завершить');
  await confirm(page, 'Завершить');
  await untilVisible(page, 'Тренировка завершена');
  await press(page, 'Готово');
  await page.waitForURL('**/workout');
}

test('a newcomer trains, trains again without a network, and has both workouts everywhere', async () => {
  const page = await stage.newPerson();
  const email = await signUp(page);

  await press(page, 'Другая тренировка');
  await pick(page, 'жим лежа', 'Жим штанги лёжа');
  await pick(page, 'подтяг', 'Подтягивания');
  await pick(page, 'ghbctl', 'Приседания со штангой');
  await button(page, /^Добавить 3/).click();

  await page.getByRole('switch', { name: 'Таймер отдыха' }).click();
  await page.getByRole('textbox', { name: 'Вес подхода 1' }).fill('60');
  await press(page, 'Отметить подход 1 выполненным');
  await press(page, 'Пропустить отдых');
  await press(page, 'Действия с «Подтягивания»');
  await press(page, 'Объединить в суперсет');
  await press(page, 'Объединить');
  await button(page, /^Дальше/).click();
  await press(page, 'Отметить выполненным: А1 Подтягивания, круг 1');
  await page.getByRole('textbox', { name: 'Вес: А2 Приседания со штангой, круг 1' }).fill('80');
  await press(page, 'Отметить выполненным: А2 Приседания со штангой, круг 1');
  await finish(page);
  await untilVisible(page, '1 из 3');

  await press(page, `Повторить: ${TITLE}`);
  await press(page, 'Отметить подход 1 выполненным');
  // Nobody loads the page anew before he sees his tick.
  await button(page, /^Отменить подход 1/).waitFor();
  await page.context().setOffline(true);
  await page.reload();
  await press(page, 'Завершить');
  await button(page, /^Завершить без них/).click();
  await press(page, 'Готово');
  await untilVisible(page, 'Нет связи с сервером');
  await untilVisible(page, '2 из 3');

  await page.context().setOffline(false);
  // The app may send it by itself before the finger is there.
  const send = button(page, /тренировка ждёт отправки/);
  await send.click({ timeout: 2000 }).catch(() => undefined);
  await visibleText(page, /ждёт отправки/).waitFor({ state: 'hidden' });
  await until(async () => {
    const { db } = stage.app.server;
    return db.all("SELECT id FROM workouts WHERE status = 'done'").length === 2;
  });

  const other = await stage.newPerson();
  await logIn(other, email);
  await untilVisible(other, '2 из 3');
  await button(other, new RegExp(`^${TITLE}`)).click();
  await untilVisible(other, 'Приседания со штангой');
});
