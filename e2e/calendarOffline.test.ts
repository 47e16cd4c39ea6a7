import type { Page, Route } from 'playwright-core';

import { dayAt, dayAriaLabel, openDay, planExercise, planned, untilDayShows } from './planning';
import {
  button,
  confirm,
  untilRemovedFromPhone,
  untilStoredOnPhone,
  logIn,
  lookAt,
  loseServer,
  openSection,
  openStage,
  press,
  signUp,
  regainServer,
  sleepOnPage,
} from './stage';
import { BENCH, hold, SQUAT, startWorkout, type } from './training';

const stage = openStage();

/** The signal is back: what waited is sent, and another phone shows it. */
async function seenElsewhere(page: Page, email: string): Promise<Page> {
  await regainServer(page);
  await page.reload();
  await openSection(page, 'Тренировка');
  await page.getByText(/ждёт отправки|ждут отправки/).waitFor({ state: 'detached' });
  const other = await stage.newPerson();
  await logIn(other, email);
  await openSection(other, 'Календарь');
  return other;
}

test('what is planned without a signal outlives a restart and reaches the server later', async () => {
  const page = await stage.newPerson();
  const email = await signUp(page);
  await startWorkout(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await press(page, 'Отметить подход 1 выполненным');
  await press(page, 'Завершить');
  await confirm(page, 'Завершить');
  await press(page, 'Готово');
  await openSection(page, 'Календарь');

  await loseServer(page);
  await planExercise(page, 2, SQUAT);
  await planned(page, 'Ноги').waitFor();
  await planExercise(page, 3, BENCH);
  await hold(page, planned(page, 'Грудь'));
  await press(page, 'Удалить из плана');
  await confirm(page, 'Удалить');
  await planned(page, 'Грудь').waitFor({ state: 'detached' });
  await untilRemovedFromPhone(page, 'vandelorix.workout.outbox', dayAt(3));

  await page.reload();
  await openDay(page, 0);
  await hold(page, button(page, /^Грудь, сделано/));
  await press(page, 'Скопировать тренировку');
  await openDay(page, 4);
  await press(page, 'Вставить тренировку');
  await button(page, 'Только упражнения').click();
  await planned(page, 'Грудь').waitFor();

  const other = await seenElsewhere(page, email);
  await untilDayShows(other, 2, /Ноги, запланирована$/);
  expect(await dayAriaLabel(other, 3)).not.toMatch(/:/);
  await untilDayShows(other, 4, /Грудь, запланирована$/);
});

/** Plans squats for tomorrow and waits until the server has them: what never left the phone is deleted at once. */
async function planTomorrow(page: Page) {
  await openSection(page, 'Календарь');
  const taken = page.waitForResponse(
    answer => answer.request().method() === 'PUT' && answer.url().includes('/workouts/'),
  );
  await planExercise(page, 1, SQUAT);
  await planned(page, 'Ноги').waitFor();
  await (await taken).finished();
  await untilStoredOnPhone(page, 'vandelorix.workout.history', '"version":1');
}

async function deletePlan(page: Page) {
  await openDay(page, 1);
  await hold(page, planned(page, 'Ноги'));
  await press(page, 'Удалить из плана');
  await confirm(page, 'Удалить');
}

test('a plan that another phone may have finished is not deleted unseen', async () => {
  const page = await stage.newPerson();
  const email = await signUp(page);
  await planTomorrow(page);

  await loseServer(page);
  await page.reload();
  await deletePlan(page);
  await page.getByText('Нет связи — тренировка не удалена').waitFor();
  await planned(page, 'Ноги').waitFor();

  const other = await seenElsewhere(page, email);
  await untilDayShows(other, 1, /Ноги, запланирована$/);
});

test('a delete that breaks off behind another tab, which goes on with it, is not said to have failed', async () => {
  const page = await stage.newcomer();
  await planTomorrow(page);
  const asked = new Promise<Route>(resolve => {
    void page.route('**/workouts/*', route =>
      route.request().method() === 'DELETE' ? resolve(route) : route.fallback(),
    );
  });
  await deletePlan(page);
  const request = await asked;
  const other = await page.context().newPage();
  const deleted = other.waitForResponse(answer => answer.request().method() === 'DELETE');
  await other.goto('/workout');
  await lookAt(other);
  await deleted;
  await request.abort();
  await sleepOnPage(page, 500);
  await lookAt(page);
  await planned(page, 'Ноги').waitFor({ state: 'detached' });
  expect(await page.getByText('Нет связи — тренировка не удалена').count()).toBe(0);
});
