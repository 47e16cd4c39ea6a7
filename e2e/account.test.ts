/*
 * Tests the account page in a real browser: changing the name and the password, signing out, and
 * taps or answers that arrive at an awkward moment. The tests share one stage but sign up people
 * of their own. Where a second phone matters, it is another person on the stage with the same
 * login; where a second window matters, it is another page of the same context, which shares its
 * cookies and storage.
 */
import type { Page } from 'playwright-core';

import {
  button,
  logIn,
  openSection,
  openStage,
  sleepOnPage,
  PASSWORD,
  press,
  untilVisible,
  signUp,
} from './stage';
import { place } from './training';

const stage = openStage();
const NEW_PASSWORD = 'новый-пароль-1';

/**
 * The name must match exactly, because otherwise «Новый пароль» would also find the field
 * «Повторите новый пароль».
 */
const type = (page: Page, field: string, text: string) =>
  page.getByRole('textbox', { name: field, exact: true }).fill(text);

test('a new name and a new password hold everywhere, and other phones are signed out', async () => {
  const viewport = { width: 320, height: 568 };
  const page = await stage.newPerson({ viewport });
  const email = await signUp(page);
  // This phone signs in before the password changes, so that it has a session to lose.
  const lost = await stage.newPerson();
  await logIn(lost, email);
  await lost.waitForURL('**/workout');

  await openSection(page, 'Ещё');
  await press(page, 'Анна');
  await press(page, 'Изменить имя');
  await type(page, 'Имя', '  Анна   Петрова ');
  await press(page, 'Сохранить имя');
  await untilVisible(page, 'Анна Петрова');

  await page.getByRole('button', { name: 'Сменить пароль' }).click();
  await press(page, 'Сохранить пароль');
  await untilVisible(page, 'Введите текущий пароль');
  await untilVisible(page, 'Введите новый пароль');
  await type(page, 'Текущий пароль', 'not this one');
  await type(page, 'Новый пароль', NEW_PASSWORD);
  await type(page, 'Повторите новый пароль', NEW_PASSWORD);
  await press(page, 'Сохранить пароль');
  await untilVisible(page, 'Неверный пароль');
  // Only the current password is typed again, so the refused attempt must have left both new ones
  // in their fields.
  await type(page, 'Текущий пароль', PASSWORD);
  // This much of a small phone is left above its keyboard.
  await page.setViewportSize({ ...viewport, height: 268 });
  const browser = await page.context().newCDPSession(page);
  // The button must end above the keyboard even with text of twice the usual size. The usual 16
  // comes last, so the rest of the test runs with it.
  for (const standard of [32, 16]) {
    await browser.send('Page.setFontSizes', { fontSizes: { standard } });
    await sleepOnPage(page, 300);
    const save = await place(button(page, 'Сохранить пароль'));
    expect(save.y + save.height).toBeLessThan(268);
  }
  await page.keyboard.press('Enter');
  await press(page, 'Сохранить пароль');
  await untilVisible(page, 'Пароль изменён');
  await untilVisible(page, 'Изменён сегодня');

  await lost.goto('/more');
  await untilVisible(lost, /Войдите ещё раз: всё записанное сохранено/);
  await lost.goto('/');
  await lost.waitForURL('**/login?ended=1');
  await logIn(lost, email, PASSWORD);
  await untilVisible(lost, 'Неверная почта или пароль');
  await logIn(lost, email, NEW_PASSWORD);
  await lost.waitForURL('**/workout');
  await openSection(lost, 'Ещё');
  await untilVisible(lost, 'Анна Петрова');

  // Reloading drops what the page held in memory, so the name must come from where it was kept.
  await page.reload();
  await untilVisible(page, 'Анна Петрова');
});

test('whoever signs out in one window leaves his diary in the other one, too', async () => {
  const page = await stage.newcomer();
  const beside = await page.context().newPage();
  await beside.goto('/');
  await beside.waitForURL('**/workout');
  // The new window has come to the front, so the first is brought back. The other is not touched
  // again and has to notice the sign-out by itself.
  await page.bringToFront();
  await openSection(page, 'Ещё');
  await page.getByRole('button', { name: 'Анна' }).first().click();
  await press(page, 'Выйти из аккаунта');
  await untilVisible(beside, 'Уже есть аккаунт');
});

test('an answer that comes late closes no other editor', async () => {
  const page = await stage.newcomer('Вера');
  await page.goto('/account');
  let answer = () => {};
  // The promise runs its function at once, so `answer` is already the real release when it is
  // called below.
  const held = new Promise<void>(resolve => (answer = resolve));
  await page.route('**/auth/me', async route => {
    await held;
    await route.continue();
  });
  await press(page, 'Изменить имя');
  await type(page, 'Имя', 'Вероника');
  await press(page, 'Сохранить имя');
  await page.getByRole('button', { name: 'Сменить пароль' }).click();
  await type(page, 'Текущий пароль', 'half typed');
  answer();
  // Waits for the new name as proof that the answer has arrived; checking the field earlier would
  // prove nothing. Being attached is enough, since the open editor may cover the name.
  await page.getByText('Вероника').first().waitFor({ state: 'attached' });
  expect(await page.getByRole('textbox', { name: 'Текущий пароль' }).inputValue()).toBe(
    'half typed',
  );
});

test.each([
  ['Пол: Не указан', 'Женский'],
  ['Изменить фото', 'Убрать фото'],
])(
  'after "%s", a tap that was meant for the closing sheet signs nobody out',
  async (row, choice) => {
    const page = await stage.newcomer('Анна', { viewport: { width: 390, height: 844 } });
    // Gives the profile a photo, without which there would be none to remove.
    stage.app.server.db.run('UPDATE profiles SET photo_version = 1');
    await page.goto('/account');
    const signOut = button(page, 'Выйти из аккаунта');
    // The button's place is noted before the sheet opens over the page.
    const { x, y, height } = await place(signOut);
    await press(page, row);
    const wanted = page.getByRole('dialog').getByText(choice);
    await place(wanted);
    await page.clock.install();
    // With the page's clock stopped, the tap below comes right after the sheet has gone, however
    // slow the machine is. The second ahead is needed because the clock cannot be paused in its
    // past.
    await page.clock.pauseAt(Date.now() + 1000);
    await wanted.click();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    // Taps a bare point, without the checks of `click`, so it reaches whatever lies there at that
    // moment.
    await page.touchscreen.tap(x + 100, y + height / 2);
    await page.clock.runFor(1000);
    expect(new URL(page.url()).pathname).toBe('/account');
    // The same button must still work afterwards, which also shows that the earlier tap was
    // ignored and the button not simply dead.
    await signOut.click();
    await page.waitForURL('**/onboarding');
  },
);
