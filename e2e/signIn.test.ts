import type { Page } from 'playwright-core';

import { addSetupToken } from '../server/account/accounts';
import { addInvite } from '../server/account/invites';
import {
  openInviteAsAthlete,
  untilDiaryNamed,
  logIn,
  loseServer,
  openSection,
  openStage,
  PASSWORD,
  press,
  registerHere,
  untilVisible,
  signUp,
  regainServer,
} from './stage';

const stage = openStage();

const field = (page: Page, name: string) => page.getByRole('textbox', { name });

test('a newcomer registers, comes back later, signs out and in again', async () => {
  const page = await stage.newPerson();
  await page.goto('/register');
  await press(page, 'Создать аккаунт и начать');
  await untilVisible(page, 'Введите почту');
  const email = await registerHere(page, 'Анна Петрова');
  await press(page, 'Настроить позже');
  await page.waitForURL('**/workout');

  await page.goto('/');
  await page.waitForURL('**/workout');
  await openSection(page, 'Ещё');
  await page.getByRole('button', { name: 'Анна Петрова' }).click();
  await press(page, 'Выйти из аккаунта');
  await untilVisible(page, 'Уже есть аккаунт');
  await page.goBack();
  await page.waitForLoadState();
  expect(await page.getByText('Анна Петрова').count()).toBe(0);

  await page.goto('/register');
  await field(page, 'Имя').fill('Другая');
  await field(page, 'Почта').fill(` ${email.toUpperCase()} `);
  await field(page, 'Пароль').fill(PASSWORD);
  await press(page, 'Создать аккаунт и начать');
  await untilVisible(page, 'Эта почта уже зарегистрирована. Войдите в аккаунт.');

  await logIn(page, email, 'other');
  await untilVisible(page, 'Неверная почта или пароль');
  await field(page, 'Пароль').fill(PASSWORD);
  await page.keyboard.press('Enter');
  await page.waitForURL('**/workout');
});

test('an invite link gives the athlete the diary and the coach the athlete', async () => {
  const { db } = stage.app.server;
  const { athlete, diary } = await openInviteAsAthlete(stage);
  await signUp(athlete, 'Борис');
  await untilDiaryNamed(stage, diary, 'Борис');

  const other = await stage.newcomer('Второй тренер');
  const { code } = addInvite(db, diary, 'coach', 14);
  await other.goto(`/join?code=${code}`);
  await untilVisible(other, '«Борис» теперь в вашем списке');
  await press(other, 'К спортсменам');
  await other.waitForURL('**/athletes-tab?filter=all');

  await athlete.goto(`/join?code=${code}`);
  await untilVisible(athlete, 'Код не найден или истёк');
});

test('a link sets a new password once', async () => {
  const page = await stage.newPerson();
  await page.goto('/register');
  const email = await registerHere(page, 'Вера');
  const link = `/?setup=${addSetupToken(stage.app.server.db, email)}`;

  const phone = await stage.newPerson();
  await phone.goto(link);
  await field(phone, 'Новый пароль').fill('новый-пароль-1');
  await press(phone, 'Сохранить пароль');
  await press(phone, 'Настроить позже');
  await phone.waitForURL('**/workout');
  // Left open in another tab, its page is nothing for who is signed in now.
  await phone.goto(`/login${link.slice(1)}`);
  await phone.waitForURL('**/workout');

  const late = await stage.newPerson();
  await late.goto(link);
  await field(late, 'Новый пароль').fill('новый-пароль-2');
  await press(late, 'Сохранить пароль');
  await untilVisible(late, 'Ссылка уже использована');
  await logIn(late, email, 'новый-пароль-1');
  await late.waitForURL('**/workout');
});

test('without the server the diary stays readable, and the app finds it again by itself', async () => {
  const page = await stage.newcomer('Глеб');
  await page.clock.install();
  await loseServer(page);
  // The diary is shown before the server has been asked.
  const refused = page.waitForEvent('requestfailed', request =>
    request.url().endsWith('/auth/session'),
  );
  await page.goto('/more');
  await untilVisible(page, 'Глеб');
  await refused;

  const answered = page.waitForResponse('**/auth/session');
  await regainServer(page);
  await page.clock.runFor(30_000);
  expect((await answered).status()).toBe(200);
});

test('a profile photo is chosen, seen after a restart and removed', async () => {
  const page = await stage.newcomer('Дина');
  await page.goto('/account');
  const photo = page.getByRole('button', { name: 'Изменить фото' }).locator('img');
  await press(page, 'Изменить фото');
  const choose = async (file: Parameters<typeof page.setInputFiles>[1]) => {
    const chooser = page.waitForEvent('filechooser');
    await press(page, 'Выбрать фото');
    await (await chooser).setFiles(file);
  };
  const buffer = Buffer.from('ffd8ffe0', 'hex');
  await choose({ name: 'broken.jpg', mimeType: 'image/jpeg', buffer });
  await untilVisible(page, /^Это.не.фото/);
  await choose('public/icon.png');
  await photo.waitFor({ state: 'attached' });
  await page.reload();
  await photo.waitFor({ state: 'attached' });

  await press(page, 'Изменить фото');
  await press(page, 'Убрать фото');
  await photo.waitFor({ state: 'detached' });
  await untilVisible(page, 'Д');
});
