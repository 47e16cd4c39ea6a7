import type { Page } from 'playwright-core';

import { SLOW_LINE_MS } from '@/engine/useHasWaitedLong';

import {
  field,
  logIn,
  logInAs,
  lookAt,
  loseServer,
  openSection,
  openStage,
  press,
  signUp,
  until,
  regainServer,
} from './stage';
import { hold } from './training';

const stage = openStage({ demo: true });

const WAITS = /^Замер сохранён на.устройстве/;

async function openBody(page: Page) {
  await openSection(page, 'Прогресс');
  await page.getByRole('tab', { name: 'Тело' }).click();
  await page.getByText('Размеры', { exact: true }).waitFor();
}

/** Enters a weight for a day of last month, without a connection. */
async function weigh(page: Page, day: number, kg: string) {
  await press(page, 'Записать вес и обхваты');
  await press(page, 'Другая дата');
  await press(page, 'Предыдущий месяц');
  await page.getByRole('button', { name: new RegExp(`^${day} [а-я]+ \\d{4}$`) }).click();
  await page.getByRole('textbox', { name: 'Вес', exact: true }).fill(kg);
  await page.getByRole('button', { name: /^Сохранить за/ }).click();
  await entry(page, day, kg).waitFor();
  // When this line comes, the button below it moves.
  await page.getByText(WAITS).waitFor();
}

const entry = (page: Page, day: number, kg: string) =>
  page.getByRole('button', { name: new RegExp(`^${day} [а-я]+( \\d{4})?: ${kg} кг$`) });

async function deleteEntry(page: Page, day: number, kg: string) {
  await entry(page, day, kg).click();
  await page.getByRole('button', { name: /^Удалить запись за/ }).click();
  await entry(page, day, kg).waitFor({ state: 'hidden' });
}

test('weights typed without a connection outlive a restart and reach the second device', async () => {
  const phone = await stage.newPerson();
  const email = await signUp(phone);
  await openBody(phone);

  await loseServer(phone);
  await weigh(phone, 3, '71,2');
  await weigh(phone, 4, '70,9');
  await weigh(phone, 5, '71');
  await weigh(phone, 6, '70,6');
  await deleteEntry(phone, 5, '71');
  await press(phone, 'Вернуть');
  await entry(phone, 5, '71').waitFor();
  await deleteEntry(phone, 3, '71,2');
  await phone.reload();
  await openBody(phone);
  await phone.getByText(WAITS).waitFor();
  await entry(phone, 4, '70,9').waitFor();

  await regainServer(phone);
  await openSection(phone, 'Тренировка');
  await openBody(phone);
  await phone.getByText(WAITS).waitFor({ state: 'hidden' });

  const tablet = await stage.newPerson({ viewport: { width: 884, height: 1104 } });
  await logIn(tablet, email);
  await openBody(tablet);
  for (const page of [phone, tablet]) {
    await entry(page, 6, '70,6').waitFor();
    await entry(page, 5, '71').waitFor();
    await entry(page, 4, '70,9').waitFor();
    expect(await entry(page, 3, '71,2').count()).toBe(0);
  }
});

test('a weight that finds no server says so at once, not after the time of a slow line', async () => {
  const page = await stage.newcomer();
  await page.addInitScript(`{
    const later = setTimeout;
    window.setTimeout = (run, ms, ...given) => later(run, ms === ${SLOW_LINE_MS} ? 1e9 : ms, ...given);
  }`);
  await page.reload();
  await openBody(page);
  await loseServer(page);
  await weigh(page, 3, '71,2');
});

test('a deleted report can be brought back, and the whole page follows the chosen one', async () => {
  const page = await stage.newPerson();
  await logInAs(page, 'marina');
  await openBody(page);
  await page.getByText(/^35.замеров$/).waitFor();
  const chosen = page.getByRole('button', { name: /^Замер .*, показан$/ });
  const chosenDay = () => chosen.getAttribute('aria-label');
  let day = await chosenDay();
  for (const _step of [1, 2]) {
    const before = day;
    await press(page, 'Предыдущий замер');
    // The list follows a moment later.
    await until(async () => (day = await chosenDay()) !== before);
  }

  await hold(page, chosen);
  await page.getByRole('menuitem', { name: 'Удалить замер' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить замер' }).click();
  await page.getByText(/^34.замера$/).waitFor();
  await press(page, 'Вернуть');
  await page.getByText(/^35.замеров$/).waitFor();
  await until(async () => (await chosenDay()) === day);
});

test.each([
  ['/dashboard?section=body', 'Записать вес и обхваты', 'Вес'],
  ['/body-add', 'Ввести вручную', 'Вес, кг'],
])('what was typed on in another tab is taken over: %s', async (address, opening, name) => {
  const page = await stage.newcomer();
  const other = await page.context().newPage();
  for (const tab of [page, other]) {
    await lookAt(tab);
    await tab.goto(address);
    if (address === '/body-add') await tab.getByRole('radio', { name: /^Вручную/ }).click();
    await press(tab, opening);
    await field(tab, name).fill(tab === page ? '7' : '71');
  }
  await lookAt(page);
  await until(async () => (await field(page, name).inputValue()) === '71');
});
