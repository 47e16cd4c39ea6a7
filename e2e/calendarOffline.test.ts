import type { Page } from 'playwright-core';

import { dayCell, openDay, pick, planHere, planned } from './planning';
import { logIn, openSection, openStage, press, register } from './stage';
import { hold, startWorkout, type } from './training';

const stage = openStage();

const BENCH = 'Жим штанги лёжа';
const SQUAT = 'Приседания со штангой';

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).first();
const confirm = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).last().click();

/** The app itself still opens, as it does on a phone. */
const loseSignal = (page: Page) =>
  page.route('**', route =>
    route.request().resourceType() === 'fetch' ? route.abort() : route.fallback(),
  );

async function planExercise(page: Page, offset: number, exercise: string) {
  await openDay(page, offset);
  await planHere(page);
  await press(page, 'Добавить упражнение');
  await pick(page, exercise);
  await press(page, 'Сохранить');
}

test('what is planned without a signal outlives a restart and reaches the server later', async () => {
  const page = await stage.newPerson();
  await page.goto('/register');
  const email = await register(page, 'Анна');
  await press(page, 'Настроить позже');
  await startWorkout(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await press(page, 'Отметить подход 1 выполненным');
  await press(page, 'Завершить');
  await confirm(page, 'Завершить');
  await press(page, 'Готово');
  await openSection(page, 'Календарь');
  await planExercise(page, 1, SQUAT);
  await planned(page, 'Ноги').waitFor();

  await loseSignal(page);
  await planExercise(page, 2, SQUAT);
  await planned(page, 'Ноги').waitFor();
  await planExercise(page, 3, BENCH);
  await hold(page, planned(page, 'Грудь'));
  await press(page, 'Удалить из плана');
  await confirm(page, 'Удалить');
  await planned(page, 'Грудь').waitFor({ state: 'detached' });

  await page.reload();
  await openDay(page, 0);
  await hold(page, button(page, /^Грудь, сделано/));
  await press(page, 'Скопировать тренировку');
  await openDay(page, 4);
  await press(page, 'Вставить тренировку');
  await button(page, 'Только упражнения').click();
  await planned(page, 'Грудь').waitFor();

  // Another phone may have finished this one: it can't be deleted unseen.
  await openDay(page, 1);
  await hold(page, planned(page, 'Ноги'));
  await press(page, 'Удалить из плана');
  await confirm(page, 'Удалить');
  await page.getByText('Нет связи — тренировка не удалена').waitFor();
  await planned(page, 'Ноги').waitFor();

  await page.unrouteAll();
  await page.reload();
  await openSection(page, 'Тренировка');
  await page.getByText(/ждёт отправки|ждут отправки/).waitFor({ state: 'detached' });

  const other = await stage.newPerson();
  await logIn(other, email);
  await openSection(other, 'Календарь');
  const looks = async (offset: number) => (await dayCell(other, offset)).getAttribute('aria-label');
  expect(await looks(1)).toMatch(/Ноги, запланирована$/);
  expect(await looks(2)).toMatch(/Ноги, запланирована$/);
  expect(await looks(3)).not.toMatch(/:/);
  expect(await looks(4)).toMatch(/Грудь, запланирована$/);
});
