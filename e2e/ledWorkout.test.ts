import type { Page } from 'playwright-core';

import { logIn, openSection, openStage, press, until } from './stage';
import { pressLike, seen, tick } from './training';

const stage = openStage({ demo: true });

const NAME = 'Александра Иванова';

async function signIn(email: string): Promise<Page> {
  const page = await stage.newPerson();
  await logIn(page, email, stage.app.server.demo?.password);
  await page.waitForURL('**/workout');
  return page;
}

/** Takes the phone out again: the app looks at once for what it has missed. */
const wake = (page: Page) =>
  page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

/** What the page shows after another look or two. */
async function comesTo(page: Page, text: string) {
  const shown = page.getByText(text).filter({ visible: true }).first();
  await until(async () => {
    if (await shown.isVisible()) return true;
    await wake(page);
    await page.waitForTimeout(500);
    return false;
  }, text);
}

async function openAthlete(coach: Page) {
  await openSection(coach, 'Спортсмены');
  await coach.getByRole('button', { name: new RegExp(`^${NAME}`) }).click();
}

test('a coach leads a workout while the athlete looks on, each losing the signal in turn', async () => {
  const coach = await signIn('viktor@demo.local');
  await openAthlete(coach);
  await coach.getByRole('tab', { name: 'План' }).click();
  await press(coach, 'Провести сейчас');
  await coach.waitForURL('**/active-workout');
  await tick(coach, 1);

  const athlete = await signIn('athlete2@demo.local');
  await seen(athlete, 'Ведёт тренер · Верх');
  await comesTo(athlete, 'Подходы · 1 из 18');

  await coach.context().setOffline(true);
  await tick(coach, 2);
  await seen(coach, 'Нет связи');
  await coach.context().setOffline(false);
  await comesTo(coach, '2 из 18 подходов');
  await comesTo(athlete, 'Подходы · 2 из 18');

  await athlete.context().setOffline(true);
  await tick(coach, 3);
  await wake(athlete);
  await seen(athlete, 'Подходы · 2 из 18');
  await athlete.context().setOffline(false);
  await comesTo(athlete, 'Подходы · 3 из 18');

  // The coach's own workout has to wait for the athlete's.
  await press(coach, 'К списку');
  await openSection(coach, 'Тренировка');
  await pressLike(coach, /^Начать/);
  await press(coach, 'Завершить (3 из 18 подходов) и начать свою…');
  await press(coach, 'Завершить тренировку (3 из 18 подходов)');
  await seen(coach, `Тренировка завершена · ${NAME}`);

  // Too early: one set more.
  await press(coach, 'Вернуть');
  await coach.waitForURL('**/active-workout');
  await tick(coach, 1);
  await press(coach, 'Завершить');
  await press(coach, 'Завершить без них');
  await seen(coach, 'Записал тренер');
  await comesTo(athlete, ' · 4 подх. · ');

  const volume = '1 178';
  await comesTo(coach, volume);
  await athlete
    .getByRole('button', { name: /4 подх/ })
    .first()
    .click();
  await athlete.waitForURL('**/workout-summary**');
  await comesTo(athlete, volume);
});
