import type { Page } from 'playwright-core';

import { swipe } from './finger';
import { button, confirm, openSection, openStage, press } from './stage';
import { BENCH, place, startWorkout, type } from './training';

const stage = openStage();

async function benchAndFinish(page: Page, kg: string) {
  await type(page, 'Вес подхода 1', kg);
  await press(page, 'Отметить подход 1 выполненным');
  await press(page, 'Завершить');
  await confirm(page, 'Завершить');
  await press(page, 'Готово');
  await page.waitForURL('**/workout');
}

test('a finished workout changes the week, the streak and the strength without a reload', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  await benchAndFinish(page, '60');

  await openSection(page, 'Прогресс');
  await button(page, /^Серия: 0.недель подряд, на этой неделе 1 из.3/).click();
  await press(page, 'Изменить цель недели');
  await page.getByRole('radio', { name: /^2.тренировки/ }).click();
  await press(page, 'Назад: Прогресс');
  await button(page, /^Серия: 0.недель подряд, на этой неделе 1 из.2/).waitFor();
  await page.getByLabel(/^Тренировки: 1, к прошлой неделе \+1/).waitFor();
  await page.getByText(/Рост появится, когда упражнения повторятся/).waitFor();

  await openSection(page, 'Тренировка');
  // Browsers know no hints; they are said as a description.
  const description = /упр.*Начать такую же тренировку$/;
  await page.getByRole('button', { name: /^Повторить/, description }).click();
  await page.waitForURL('**/active-workout');
  await benchAndFinish(page, '80');

  await openSection(page, 'Прогресс');
  await button(page, /^Серия: 1.неделя подряд, на этой неделе 2 из.2/).waitFor();
  await page.getByLabel(/^Тренировки: 2, к прошлой неделе \+2/).waitFor();
  const exercise = button(page, new RegExp(`^${BENCH}: 1ПМ .*, за 8.недель \\+\\d`));
  await exercise.waitFor();

  // A swipe over the exercise turns to the next section, and does not open it.
  const { x, y, width } = await place(exercise);
  await swipe(page, [x + width / 2, y + 20], [x + 10, y + 25]);
  await page.getByRole('tab', { name: 'Тело', selected: true }).waitFor();
  await exercise.waitFor({ state: 'hidden' });

  // The address names the section: a reload shows it again.
  await page.waitForURL('**/dashboard?section=body');
  await page.reload();
  await page.getByRole('tab', { name: 'Тело', selected: true }).waitFor();
  await page.getByRole('tab', { name: 'Тренировки' }).click();
  await page.waitForURL('**/dashboard');
});
