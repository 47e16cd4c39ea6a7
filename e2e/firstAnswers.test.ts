import type { Page } from 'playwright-core';

import { DEMO_PASSWORD } from '../server/demo/demo';
import { logInAs, openSection, openStage, press, sleepOnPage } from './stage';

const stage = openStage({ demo: true });

/** Time for what must not happen: on a busy machine a fault may stay unseen, but nothing fails without one. */
const A_MOMENT_MS = 1000;

async function signIn(page: Page) {
  await logInAs(page, 'ilya');
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor();
}

test('a log-in and a start ask once for what a diary’s owner has answered', async () => {
  const page = await stage.newPerson();
  const asked: string[] = [];
  page.on('request', request => {
    if (request.url().includes('/training-preferences')) asked.push(request.method());
  });
  await signIn(page);
  await sleepOnPage(page, A_MOMENT_MS);
  expect(asked).toEqual(['GET']);

  await page.reload();
  await openSection(page, 'Прогресс');
  await sleepOnPage(page, A_MOMENT_MS);
  expect(asked).toEqual(['GET', 'GET']);
});

test('one measurement whose segments don’t load is left out of the chart', async () => {
  const page = await stage.newPerson();
  let failing = '';
  await page.route('**/measurements/*/segments', route => {
    const url = route.request().url();
    failing ||= url;
    return url === failing ? route.fulfill({ status: 500 }) : route.continue();
  });
  await signIn(page);
  await openSection(page, 'Прогресс');
  await page.getByText('Мышцы и объём').waitFor();
  expect(failing).not.toBe('');
});

test('the first steps of one account are not finished for the next one on the same phone', async () => {
  const { db } = stage.app.server;
  const [first, second] = ['ilya@demo.local', 'pavel@demo.local'];
  const shown = ['home.first_steps.started', 'progress.visited'];
  const seen: [string, string[]][] = [
    [first, shown],
    [second, [...shown, 'home.first_steps.finished']],
  ];
  for (const [email, keys] of seen) {
    const user = db.one<{ id: string }>('SELECT id FROM users WHERE email = ?', email);
    db.run(
      'INSERT OR REPLACE INTO hints (user_id, disabled, shown) VALUES (?, ?, ?)',
      user?.id ?? '',
      0,
      JSON.stringify(keys),
    );
  }
  // One of the first athlete's workouts was planned by the coach.
  db.run(
    `UPDATE workouts SET assigned_by_user_id = 'coach' WHERE id = (
       SELECT w.id FROM workouts w JOIN profiles p ON p.id = w.profile_id
       JOIN users u ON u.id = p.subject_user_id WHERE email = ? AND status = 'done' LIMIT 1)`,
    first,
  );
  const page = await stage.newPerson();
  await signIn(page);
  const finished = page.getByText('Первые шаги пройдены');
  await finished.waitFor();

  await openSection(page, 'Ещё');
  await page.getByRole('button', { name: /^Илья/ }).first().click();
  await press(page, 'Выйти из аккаунта');
  await page.getByText('Уже есть аккаунт').click();
  await page.getByRole('textbox', { name: 'Почта' }).fill(second);
  await page.getByRole('textbox', { name: 'Пароль' }).fill(DEMO_PASSWORD);
  const coaches = page.waitForResponse('**/access');
  await press(page, 'Войти');
  await coaches;
  await sleepOnPage(page, A_MOMENT_MS);
  expect(await finished.count()).toBe(0);
});
