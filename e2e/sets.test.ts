import type { Page } from 'playwright-core';

import { tapTwice } from './finger';
import { openDay, untilDayShows } from './planning';
import { button, openSection, openStage, press, untilVisible, visibleText } from './stage';
import { startWorkout, type } from './training';

const stage = openStage();

/** Does the first set and ends the workout, up to its summary. */
async function train(page: Page, kg?: string) {
  await page.waitForURL('**/active-workout');
  if (kg) await type(page, 'Вес подхода 1', kg);
  await press(page, 'Отметить подход 1 выполненным');
  await press(page, 'Завершить');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Завершить/ })
    .click();
  await untilVisible(page, 'Тренировка завершена');
}

test('somebody without a plan finds a template, keeps one of his own and follows a program', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, 'Приседания со штангой');
  await train(page, '100');
  await press(page, 'Готово');

  // The legs still need rest, and nothing else in the template stands in for squats.
  await press(page, 'Все наборы');
  await untilVisible(page, 'Своих наборов пока нет');
  await button(page, /^Сила 5×5/).click();
  await untilVisible(page, /^Квадрицепсы ещё на/);
  await press(page, 'Убрать из набора');
  await visibleText(page, 'Приседания со штангой').waitFor({ state: 'hidden' });
  await press(page, 'Начать сейчас');
  await train(page, '40');

  await press(page, 'Сохранить как набор');
  await page.getByRole('textbox', { name: 'Название набора' }).fill('Без приседаний');
  await press(page, 'Сохранить набор');
  await untilVisible(page, 'Набор «Без приседаний» сохранён');
  await button(page, /^Без приседаний/).waitFor();

  await button(page, /^Fullbody 10 дней/).click();
  // The second tap of a quick finger opens none of the workouts that come to lie there.
  await tapTwice(button(page, 'Сделать моей программой'));
  await untilVisible(page, 'Сделано 0 из 10');
  await press(page, 'Начать тренировку 1');
  await page.waitForURL('**/active-workout');
  await page.goto('/sets');
  await button(page, /^Fullbody 10 дней/).click();
  await press(page, 'Продолжить');
  await train(page);
  await press(page, 'Готово');
  await untilVisible(page, 'Тренировка 2');

  // What is planned for tomorrow and done today isn't offered again.
  await openSection(page, 'Календарь');
  await openDay(page, 1);
  await button(page, /^Тренировка 2 — на/).click();
  await untilDayShows(page, 1, /Тренировка 2, запланирована$/);
  await openSection(page, 'Тренировка');
  await press(page, 'Начать');
  await train(page);
  await press(page, 'Готово');
  await untilVisible(page, 'Тренировка 3');
  await openSection(page, 'Календарь');
  await untilDayShows(page, 1, /^((?!запланирована).)*$/);
});
