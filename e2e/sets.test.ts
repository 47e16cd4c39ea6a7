import type { Page } from 'playwright-core';

import { openStage, press } from './stage';
import { startWorkout, type } from './training';

const stage = openStage();

const shown = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first();
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).first();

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
  await shown(page, 'Тренировка завершена').waitFor();
}

test('somebody without a plan finds a template, keeps one of his own and follows a program', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, 'Приседания со штангой');
  await train(page, '100');
  await press(page, 'Готово');

  // The legs still need rest, so the preview offers another exercise for them.
  await press(page, 'Все наборы');
  await shown(page, 'Своих наборов пока нет').waitFor();
  await button(page, /^Сила 5×5/).click();
  await shown(page, /^Квадрицепсы ещё на/).waitFor();
  await press(page, 'Заменить');
  await shown(page, 'Приседания со штангой').waitFor({ state: 'hidden' });
  await press(page, 'Начать сейчас');
  await train(page, '40');

  await press(page, 'Сохранить как набор');
  await page.getByRole('textbox', { name: 'Название набора' }).fill('Без приседаний');
  await press(page, 'Сохранить набор');
  await shown(page, 'Набор «Без приседаний» сохранён').waitFor();
  await button(page, /^Без приседаний/).waitFor();

  await button(page, /^Fullbody 10 дней/).click();
  await press(page, 'Сделать моей программой');
  await shown(page, 'Сделано 0 из 10').waitFor();
  await press(page, 'Начать тренировку 1');
  await train(page);
  await press(page, 'Готово');
  await shown(page, 'Тренировка 2').waitFor();
  await button(page, 'Начать').waitFor();
});
