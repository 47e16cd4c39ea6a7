import type { Page } from 'playwright-core';

import {
  button,
  field,
  untilStoredOnPhone,
  logInAs,
  openSection,
  openStage,
  sleepOnPage,
  press,
  untilVisible,
} from './stage';

const stage = openStage({ demo: true });

/** Time for what is kept to come back. */
const A_MOMENT_MS = 1000;

const title = (page: Page) => page.getByRole('textbox', { name: 'Название тренировки' });

/** Each page is loaded anew, as if the system had closed the app in the middle of an entry. */
async function finds(page: Page, plan: string, weight: string) {
  await page.goto('/plan-edit');
  await untilVisible(page, 'Сегодня');
  await sleepOnPage(page, A_MOMENT_MS);
  expect(await title(page).inputValue()).toBe(plan);
  await page.goto('/body-add');
  await page.getByRole('radio', { name: /^Вручную/ }).click();
  await press(page, 'Ввести вручную');
  await field(page, 'Вес, кг').waitFor();
  expect(await field(page, 'Вес, кг').inputValue()).toBe(weight);
}

async function types(page: Page, plan: string, weight: string) {
  await field(page, 'Вес, кг').fill(weight);
  await page.goto('/plan-edit');
  await title(page).fill(plan);
  await untilStoredOnPhone(page, 'vandelorix.unsaved-plan', plan);
}

async function signOut(page: Page) {
  await page.goto('/account');
  await press(page, 'Выйти из аккаунта');
  await untilVisible(page, 'Уже есть аккаунт');
}

test('what is half typed into one diary waits for its author, whoever uses the phone meanwhile', async () => {
  const page = await stage.newPerson();
  page.on('dialog', question => void question.accept());
  await logInAs(page, 'ilya');
  await page.waitForURL('**/workout');
  await finds(page, '', '');
  await types(page, 'План Ильи', '77');
  await signOut(page);

  await logInAs(page, 'marina');
  await openSection(page, 'Спортсмены');
  await button(page, /^Илья Соколов/).click();
  await untilVisible(page, /^Дневник спортсмена/);
  await finds(page, '', '');
  await types(page, 'План Марины', '66');
  await signOut(page);

  await logInAs(page, 'ilya');
  await page.waitForURL('**/workout');
  await finds(page, 'План Ильи', '77');
});
