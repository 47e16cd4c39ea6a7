import type { Page } from 'playwright-core';

import { dayCell, openDay, pick, planHere, planned } from './planning';
import { logIn, openSection, openStage, press, register } from './stage';
import { hold, place, type } from './training';

const stage = openStage();

const BENCH = 'Жим штанги лёжа';

const sees = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first().waitFor();
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).first();
const confirm = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).last().click();

/** Drags the grid sideways as a thumb does. */
async function swipe(page: Page, by: number) {
  const { x, y, width } = await place(page.getByRole('group', { name: /^Календарь, / }));
  const from = by < 0 ? x + width - 60 : x + 60;
  await page.mouse.move(from, y + 20);
  await page.mouse.down();
  await page.mouse.move(from + by, y + 25, { steps: 8 });
  await page.mouse.up();
}

test('a week is planned, moved, begun and cleared in the calendar', async () => {
  const page = await stage.newPerson();
  await page.goto('/register');
  const email = await register(page, 'Анна');
  await press(page, 'Настроить позже');
  await openSection(page, 'Календарь');

  // The month turns under the thumb, and no day is chosen by that.
  const now = await page.getByRole('group', { name: /^Календарь, / }).getAttribute('aria-label');
  await swipe(page, -200);
  await page.getByRole('group', { name: now ?? '' }).waitFor({ state: 'detached' });
  await swipe(page, 200);
  await page.getByRole('group', { name: now ?? '' }).waitFor();
  await page.getByText('сегодня', { exact: true }).waitFor();
  await press(page, 'Свернуть до недели');
  await page.getByRole('group', { name: /^Календарь, неделя/ }).waitFor();
  await press(page, 'Развернуть месяц');

  // From exercises, with a weight.
  await openDay(page, 1);
  await planHere(page);
  await press(page, 'Добавить упражнение');
  await pick(page, BENCH);
  await button(page, /Вес/).click();
  await page.getByRole('textbox', { name: /^Вес/ }).fill('60');
  await press(page, 'Готово');
  await press(page, 'Сохранить');
  await planned(page, 'Грудь').waitFor();

  // From a ready set.
  await openDay(page, 2);
  await planHere(page);
  await button(page, 'Готовый набор').click();
  await button(page, /^Кардио \+ кор/).click();
  await button(page, /^В план на/).click();
  await planned(page, 'Кардио + кор').waitFor();

  // As a copy, which then moves to today.
  await openDay(page, 1);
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

  // What was done without the app.
  await openSection(page, 'Календарь');
  await openDay(page, -1);
  await press(page, 'Прошедшая тренировка');
  await press(page, 'Продолжить');
  await press(page, 'Добавить упражнение');
  await pick(page, BENCH);
  await type(page, 'Вес подхода 1', '50');
  await type(page, 'Повторы подхода 1', '10');
  await press(page, 'Сохранить');
  await sees(page, 'Новый 1ПМ');
  await press(page, 'Назад');
  await button(page, /, сделано, рекорд, 60 мин/).waitFor();

  // A plan that is deleted is gone everywhere.
  await openDay(page, 2);
  await hold(page, planned(page, 'Кардио + кор'));
  await press(page, 'Удалить из плана');
  await confirm(page, 'Удалить');
  await planned(page, 'Кардио + кор').waitFor({ state: 'detached' });

  const other = await stage.newPerson();
  await logIn(other, email);
  await openSection(other, 'Календарь');
  const looks = async (offset: number) => (await dayCell(other, offset)).getAttribute('aria-label');
  expect(await looks(-1)).toMatch(/сделано, объём 0,5/);
  expect(await looks(0)).toMatch(/^Сегодня, .*сделано/);
  expect(await looks(1)).toMatch(/запланирована$/);
  expect(await looks(2)).not.toMatch(/:/);
  expect(await looks(3)).not.toMatch(/:/);
});
