import type { Page } from 'playwright-core';

import { addInvite } from '../server/account/invites';
import {
  logIn,
  loseServer,
  openSection,
  openStage,
  PASSWORD,
  press,
  regainServer,
  registerHere,
  untilVisible,
  signUp,
  until,
} from './stage';

const stage = openStage();

const shown = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true });

interface Diary {
  id: string;
  weights: { day: string; kg: number }[];
  plans: { day: string; template: string }[];
}

function diaryOf(email: string): Diary {
  const { db } = stage.app.server;
  const id =
    db.one<{ id: string }>(
      'SELECT p.id FROM profiles p JOIN users u ON u.id = subject_user_id WHERE email = ?',
      email,
    )?.id ?? '';
  return {
    id,
    weights: db.all(
      `SELECT measured_on AS day, json_extract(metrics, '$.weight_kg') AS kg FROM measurements
       WHERE profile_id = ? ORDER BY measured_on`,
      id,
    ),
    plans: db.all(
      `SELECT scheduled_on AS day, source_template_id AS template FROM workouts
       WHERE profile_id = ? ORDER BY scheduled_on`,
      id,
    ),
  };
}

async function signOut(page: Page, name: string) {
  await openSection(page, 'Ещё');
  await page.getByRole('button', { name }).first().click();
  await press(page, 'Выйти из аккаунта');
  await untilVisible(page, 'Уже есть аккаунт');
}

/** Types a weight, skips the other questions and confirms the first week, whose days of the month it gives. */
async function answer(page: Page, kg: string): Promise<number[]> {
  await shown(page, 'Начать').click();
  await untilVisible(page, 'Шаг 1 из 7');
  await page.getByRole('radio', { name: /Самостоятельно/ }).click();
  await shown(page, 'Продолжить').click();
  for (const step of [2, 3, 4, 5, 6, 7]) {
    await untilVisible(page, `Шаг ${step} из 7`);
    if (step === 3) await page.getByRole('textbox', { name: 'Вес, кг' }).fill(kg);
    await shown(page, step === 3 ? 'Продолжить' : 'Пропустить').click();
  }
  const days = page.getByLabel(/ещё не.сохранена$/).filter({ visible: true });
  await days.first().waitFor();
  const labels = await days.evaluateAll(found => found.map(day => day.getAttribute('aria-label')));
  await shown(page, 'Сохранить в календарь').click();
  await page.waitForURL('**/register');
  return labels.map(label => Number(/\d+/.exec(label ?? '')?.[0]));
}

async function logInHere(page: Page, email: string) {
  await page.getByRole('link', { name: /Войти/ }).click();
  // Until then the field of the other form would be meant.
  await page.waitForURL('**/login');
  await page.getByRole('textbox', { name: 'Почта' }).last().fill(email);
  await page.getByRole('textbox', { name: 'Пароль' }).last().fill(PASSWORD);
  await press(page, 'Войти');
  await page.waitForURL('**/workout');
}

test('who answers signed out and logs in keeps the weight, and the week unless the diary is in use', async () => {
  const { db } = stage.app.server;
  const page = await stage.newPerson();
  const email = await signUp(page, 'Анна');
  const { id } = diaryOf(email);
  db.run(
    `INSERT INTO measurements (id, profile_id, measured_on, stored_at, metrics, segments)
     VALUES ('old', ?, '2025-09-01', '2025-09-01', '{"weight_kg":80}', '[]')`,
    id,
  );
  // By the answers of the account itself, its week would be another one.
  db.run(`UPDATE profiles SET preferences = '{"days_per_week":2}' WHERE id = ?`, id);
  await signOut(page, 'Анна');
  const confirmed = await answer(page, '65');
  expect(confirmed).toHaveLength(3);
  await logInHere(page, email);
  await until(async () => diaryOf(email).plans.length > 0);
  await until(async () => !(await page.evaluate(PENDING_FINALE)));
  await until(async () => diaryOf(email).plans.length === confirmed.length);
  expect(diaryOf(email).plans.map(({ day }) => Number(day.slice(8, 10)))).toEqual(confirmed);
  await until(async () => diaryOf(email).weights.length === 2);
  expect(diaryOf(email).weights.map(({ kg }) => kg)).toEqual([80, 65]);
  const { plans } = diaryOf(email);

  await signOut(page, 'Анна');
  await answer(page, '66');
  await logInHere(page, email);
  await page.getByRole('button', { name: /^Первая неделя в.календаре/ }).waitFor();
  await until(async () => !(await page.evaluate(PENDING_FINALE)));
  expect(diaryOf(email).plans).toEqual(plans);
});

test('a connection that breaks right after the registration hands the answers to nobody else', async () => {
  const boris = await signUp(await stage.newPerson(), 'Борис');
  const page = await stage.newPerson();
  await page.goto('/');
  const confirmed = await answer(page, '65');
  await page.route('**/auth/register', async route => {
    const response = await route.fetch();
    await loseServer(page);
    await route.fulfill({ response });
  });
  const anna = await registerHere(page, 'Анна');
  await signOut(page, 'Аккаунт');
  await regainServer(page);

  await logIn(page, boris);
  await page.waitForURL('**/workout');
  await signOut(page, 'Борис');
  expect(diaryOf(boris)).toMatchObject({ weights: [], plans: [] });
  await logIn(page, anna);
  await until(async () => diaryOf(anna).plans.length === confirmed.length);
  expect(diaryOf(anna).weights.map(({ kg }) => kg)).toEqual([65]);
});

test('a weight that is corrected after a restart, or taken back, stands in nobody’s way', async () => {
  const page = await stage.newPerson();
  await page.goto('/register');
  const email = await registerHere(page, 'Вера');
  const weights = () => diaryOf(email).weights.map(({ kg }) => kg);
  const type = async (kg: string) => {
    await page.getByRole('textbox', { name: 'Вес, кг' }).fill(kg);
    await shown(page, 'Продолжить').click();
    await untilVisible(page, 'Шаг 4 из 7');
  };
  for (const kg of [80, 60]) {
    await page.goto('/onboarding/body');
    await type(String(kg));
    expect(weights()).toEqual([kg]);
  }
  await shown(page, 'Назад').click();
  await type('');
  expect(weights()).toEqual([]);
});

/** Whether the phone still holds a week that waits for an account. */
const PENDING_FINALE = `new Promise(resolve => {
  const opening = indexedDB.open('vandelorix');
  opening.onsuccess = () => {
    const keys = opening.result.transaction('kept').objectStore('kept').getAllKeys();
    keys.onsuccess = () => {
      opening.result.close();
      resolve(keys.result.some(key => String(key).includes('onboarding-finale')));
    };
  };
})`;

test('a log-in with a code that is refused tells the reason', async () => {
  const page = await stage.newPerson();
  const email = await signUp(page, 'Вера');
  await signOut(page, 'Вера');
  await page.goto('/join?code=USEDCODE');
  await untilVisible(page, 'Приглашение не действует');
  await shown(page, /^Уже есть аккаунт/).click();
  await untilVisible(page, /^Войдите с.почтой/);
  await page.getByRole('textbox', { name: 'Почта' }).fill(email);
  await page.getByRole('textbox', { name: 'Пароль' }).fill(PASSWORD);
  await press(page, 'Войти');
  await untilVisible(page, 'Не получилось подключиться');
  await untilVisible(page, /Код не.найден или.истёк/);
  // A hint of the home behind it may have the same button.
  await shown(page, 'Понятно').last().click();
  await page.getByText('Не получилось подключиться').waitFor({ state: 'detached' });
});

test('a coach whom an athlete invites is asked no athlete’s questions', async () => {
  const { db } = stage.app.server;
  const athlete = await stage.newPerson();
  const { id } = diaryOf(await signUp(athlete, 'Глеб'));
  const coach = await stage.newPerson();
  await coach.goto(`/join?code=${addInvite(db, id, 'coach', 14).code}`);
  await untilVisible(coach, 'Вас пригласил спортсмен');
  await shown(coach, 'Начать').click();
  await coach.waitForURL('**/register');
  await registerHere(coach, 'Тренер');
  await coach.waitForURL('**/workout');
  await openSection(coach, 'Спортсмены');
  await shown(coach, /^Глеб/).waitFor();
});
