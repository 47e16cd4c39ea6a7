import type { Page } from 'playwright-core';

import { builtInExercises } from '../server/training/catalogue';
import { storeTemplate } from '../server/training/templates';
import {
  button,
  confirm,
  logIn,
  loseServer,
  openStage,
  press,
  regainServer,
  untilVisible,
  signUp,
  until,
} from './stage';
import { failRequests } from './testFailedRequests';

const stage = openStage();

/** Gives somebody a set of his own and a second phone; `isNow` waits for the name that the server holds. */
async function twoPhones() {
  const { db } = stage.app.server;
  const phone = await stage.newPerson();
  const email = await signUp(phone);
  const owner = db.one<{ id: string }>('SELECT id FROM users WHERE email = ?', email);
  const id = crypto.randomUUID();
  storeTemplate(db, {
    id,
    owner_id: owner?.id ?? '',
    issued_to: null,
    name: 'Первый',
    focus: null,
    note: null,
    split: null,
    level: null,
    source_template_id: null,
    created_at: '',
    deleted_at: null,
    lines: [{ exercise_id: builtInExercises[0]?.id ?? '', sets: [{ target_reps_min: 5 }] }],
  });
  const tablet = await stage.newPerson();
  await logIn(tablet, email);
  await tablet.waitForURL('**/workout');
  const held = () =>
    db.one<{ name: string }>('SELECT name FROM templates WHERE id = ? AND deleted_at IS NULL', id);
  return { phone, tablet, isNow: (name?: string) => until(async () => held()?.name === name) };
}

async function openMenu(page: Page, name: string) {
  await page.goto('/sets');
  await button(page, new RegExp(`^${name}`)).click();
  await press(page, 'Действия с набором');
}

async function rename(page: Page, name: string) {
  await press(page, 'Переименовать');
  await page.getByRole('textbox', { name: 'Название набора' }).fill(name);
  await confirm(page, 'Сохранить');
}

test('a set that was renamed on two phones keeps its last name, though the first had no answer', async () => {
  const { phone, tablet, isNow } = await twoPhones();
  await openMenu(phone, 'Первый');
  await failRequests(phone, 'answers too late', ['PUT', /\/templates\//]);
  await rename(phone, 'Второй');
  await isNow('Второй');
  await loseServer(phone);
  await openMenu(tablet, 'Второй');
  await rename(tablet, 'Третий');
  await isNow('Третий');

  await regainServer(phone);
  const again = phone.waitForResponse(answer => answer.request().method() === 'PUT');
  await phone.goto('/sets');
  expect((await again).status()).toBe(208);
  await button(phone, /^Третий/).waitFor();
  await isNow('Третий');
});

test('a set that is changed on one phone and deleted on the other is never lost in silence', async () => {
  const { phone, tablet, isNow } = await twoPhones();
  await openMenu(phone, 'Первый');
  await loseServer(phone);
  await button(phone, /^Удалить набор/).click();
  await openMenu(tablet, 'Первый');
  await rename(tablet, 'Второй');
  await isNow('Второй');
  await regainServer(phone);
  await phone.goto('/sets');
  await untilVisible(phone, /Удаление набора «Первый»\s+Это успели изменить/);
  await confirm(phone, 'Понятно');

  await openMenu(phone, 'Второй');
  await openMenu(tablet, 'Второй');
  await button(tablet, /^Удалить набор/).click();
  await isNow();
  await rename(phone, 'Третий');
  await untilVisible(phone, /^Набор «Третий» удалён/);
  await press(phone, 'Вернуть');
  await isNow('Третий');
});
