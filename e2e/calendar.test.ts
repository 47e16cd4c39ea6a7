import type { Page } from 'playwright-core';

import { swipe } from './finger';
import { dayAriaLabel, openDay, planHere, planned, untilDayShows } from './planning';
import {
  button,
  confirm,
  logIn,
  openSection,
  openStage,
  press,
  untilVisible,
  signUp,
} from './stage';
import { BENCH, hold, pick, place, type } from './training';

const stage = openStage();

/** Drags the grid sideways as a thumb does. */
async function swipeMonth(page: Page, by: number) {
  const { x, y, width } = await place(page.getByRole('group', { name: /^Календарь, / }));
  const from = by < 0 ? x + width - 60 : x + 60;
  await swipe(page, [from, y + 20], [from + by, y + 25]);
}

/** The same diary on another phone. */
async function elsewhere(email: string): Promise<Page> {
  const page = await stage.newPerson();
  await logIn(page, email);
  await openSection(page, 'Календарь');
  return page;
}

test('the month turns under the thumb, chooses no day by that, and folds to a week', async () => {
  const page = await stage.newcomer();
  await openSection(page, 'Календарь');
  const now = await page.getByRole('group', { name: /^Календарь, / }).getAttribute('aria-label');
  await swipeMonth(page, -200);
  await page.getByRole('group', { name: now ?? '' }).waitFor({ state: 'detached' });
  await swipeMonth(page, 200);
  await page.getByRole('group', { name: now ?? '' }).waitFor();
  await page.getByText('сегодня', { exact: true }).waitFor();
  await press(page, 'Свернуть до недели');
  await page.getByRole('group', { name: /^Календарь, неделя/ }).waitFor();
  await press(page, 'Развернуть месяц');
  await page.getByRole('group', { name: now ?? '' }).waitFor();
});

test('a workout is planned from exercises, copied, moved to today and done', async () => {
  const page = await stage.newPerson();
  const email = await signUp(page);
  await openSection(page, 'Календарь');
  await openDay(page, 1);
  await planHere(page);
  await press(page, 'Добавить упражнение');
  await pick(page, BENCH);
  await button(page, /Вес/).click();
  await page.getByRole('textbox', { name: /^Вес/ }).fill('60');
  await press(page, 'Готово');
  await press(page, 'Сохранить');

  await hold(page, planned(page, 'Грудь'));
  await press(page, 'Скопировать тренировку');
  await openDay(page, 3);
  await press(page, 'Вставить тренировку');
  await button(page, 'Упражнения и подходы').click();
  await planned(page, 'Грудь').click();
  await page.getByRole('radio', { name: 'Сегодня' }).click();
  await press(page, 'Сохранить');
  await openDay(page, 0);
  await planned(page, 'Грудь').click();
  await press(page, 'Начать тренировку');
  await press(page, 'Отметить подход 1 выполненным');
  await press(page, 'Завершить');
  await button(page, /^Завершить без них/).click();
  await press(page, 'Готово');

  const other = await elsewhere(email);
  await untilDayShows(other, 0, /^Сегодня, .*сделано/);
  await untilDayShows(other, 1, /запланирована$/);
  expect(await dayAriaLabel(other, 3)).not.toMatch(/:/);
});

test('what was done without the app is entered, and a deleted plan is gone everywhere', async () => {
  const page = await stage.newPerson();
  const email = await signUp(page);
  await openSection(page, 'Календарь');
  await openDay(page, -1);
  await press(page, 'Прошедшая тренировка');
  await press(page, 'Продолжить');
  await press(page, 'Добавить упражнение');
  await pick(page, BENCH);
  await type(page, 'Вес подхода 1', '50');
  await type(page, 'Повторы подхода 1', '10');
  await press(page, 'Сохранить');
  await untilVisible(page, 'Новый 1ПМ');
  await press(page, 'Назад');
  await button(page, /, сделано, рекорд, 60 мин/).waitFor();

  await openDay(page, 2);
  await planHere(page);
  await button(page, 'Готовый набор').click();
  await button(page, /^Кардио \+ кор/).click();
  await button(page, /^В план на/).click();
  await planned(page, 'Кардио + кор').waitFor();
  await hold(page, planned(page, 'Кардио + кор'));
  await press(page, 'Удалить из плана');
  await confirm(page, 'Удалить');
  await planned(page, 'Кардио + кор').waitFor({ state: 'detached' });

  const other = await elsewhere(email);
  await untilDayShows(other, -1, /сделано, объём 0,5/);
  expect(await dayAriaLabel(other, 2)).not.toMatch(/:/);
});
