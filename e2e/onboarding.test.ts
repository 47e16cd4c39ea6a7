import type { Page } from 'playwright-core';

import { tapTwice } from './finger';
import {
  untilTrueOnPage,
  openInviteAsAthlete,
  untilStoredOnPhone,
  untilDiaryNamed,
  loseServer,
  openStage,
  press,
  registerHere,
  untilVisible,
  regainServer,
} from './stage';

const stage = openStage();

const choose = (page: Page, name: string | RegExp) =>
  page.getByRole('radio', { name }).filter({ visible: true }).click();
const shown = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });

/** What the server holds of the diary of somebody who has registered. */
function diaryOf(email: string) {
  const { db } = stage.app.server;
  const diary = db.one<{ id: string; preferences: string; gender: string; height: number }>(
    `SELECT p.id, preferences, gender, default_height_cm AS height FROM profiles p
     JOIN users u ON u.id = p.subject_user_id WHERE email = ?`,
    email,
  );
  const weights = db.all<{ metrics: string }>(
    'SELECT metrics FROM measurements WHERE profile_id = ?',
    diary?.id ?? '',
  );
  return {
    ...(JSON.parse(diary?.preferences ?? '{}') as object),
    gender: diary?.gender,
    height: diary?.height,
    weights: weights.map(({ metrics }) => (JSON.parse(metrics) as { weight_kg: number }).weight_kg),
  };
}

test('a newcomer answers without a server, with hasty fingers, an app that closes and second thoughts', async () => {
  const page = await stage.newPerson();
  const answer = async (step: number, how: () => Promise<unknown>, button = 'Продолжить') => {
    await untilVisible(page, `Шаг ${step} из 7`);
    await how();
    await tapTwice(shown(page, button));
  };
  /** Opens the app as after the phone has closed it: it must show the same step. */
  const reopen = async (step: number, again = () => page.goto('/')) => {
    await untilVisible(page, `Шаг ${step} из 7`);
    await untilStoredOnPhone(
      page,
      'vandelorix-onboarding-draft',
      `"route":"${new URL(page.url()).pathname}"`,
    );
    await again();
  };
  await loseServer(page);

  await page.goto('/');
  await tapTwice(shown(page, 'Начать'));
  await answer(1, () => choose(page, /Самостоятельно/));
  await reopen(2);
  await answer(2, () => choose(page, 'Мужской'));
  await page.getByRole('textbox', { name: 'Рост, см' }).fill('175,5');
  await untilStoredOnPhone(page, 'vandelorix-onboarding-draft', '175,5');
  await reopen(3);
  await answer(3, () => page.getByRole('textbox', { name: 'Вес, кг' }).fill('90'));
  await reopen(4);
  await shown(page, 'Назад').click();
  await answer(3, () => page.getByRole('textbox', { name: 'Вес, кг' }).fill('80'));
  await answer(4, () => choose(page, /Только начинаю/));
  await untilVisible(page, 'Шаг 5 из 7');
  await shown(page, 'Назад').click();
  await answer(4, async () => {});
  await reopen(5);
  await answer(5, () => choose(page, 'Стать сильнее'));
  await reopen(6);
  await answer(6, async () => {
    await page.getByRole('checkbox', { name: 'понедельник' }).click();
    await page.getByRole('checkbox', { name: 'четверг' }).click();
  });
  await reopen(7, () => page.reload());
  await answer(7, () => shown(page, 'Дома').click(), 'Готово');
  await untilVisible(page, 'сила, дома, начинаю');
  await tapTwice(shown(page, 'Сохранить в календарь'));
  await page.waitForURL('**/register');

  await regainServer(page);
  const email = await registerHere(page, 'Анна');
  expect(diaryOf(email)).toMatchObject({
    gender: 'male',
    height: 175.5,
    weights: [80],
    experience: 'novice',
    main_goal: 'strength',
    days_per_week: 2,
    training_days: [1, 4],
    equipment: ['dumbbell', 'bodyweight', 'band'],
  });
  await untilVisible(page, 'Первая неделя в\u00A0календаре');
  // Nothing leads back into the questions, not even to those from before the page was loaded anew.
  await untilTrueOnPage(
    page,
    '!navigation.entries()[navigation.currentEntry.index - 1]?.sameDocument',
  );
});

test('an invited athlete is not asked for a coach and gets the diary with the answers', async () => {
  const { athlete, diary } = await openInviteAsAthlete(stage);
  await press(athlete, 'Начать');
  await athlete.waitForURL('**/onboarding/sex');
  // A change of mind, and back again.
  await athlete.goto('/onboarding/role');
  for (const role of [/^Самостоятельно/, /^Меня ведёт тренер/]) {
    await choose(athlete, role);
    await shown(athlete, 'Продолжить').click();
    await untilVisible(athlete, 'Шаг 2 из 7');
    if (role.test('Самостоятельно')) await shown(athlete, 'Назад').click();
  }
  await choose(athlete, 'Женский');
  await shown(athlete, 'Продолжить').click();
  for (const step of [3, 4, 5, 6, 7]) {
    await untilVisible(athlete, `Шаг ${step} из 7`);
    await shown(athlete, 'Пропустить').click();
  }
  await shown(athlete, 'Сохранить и начать').click();
  await untilVisible(athlete, 'Вас пригласил тренер');
  expect(diaryOf(await registerHere(athlete, 'Борис'))).toMatchObject({ gender: 'female' });
  await untilDiaryNamed(stage, diary, 'Борис');
  await untilVisible(athlete, 'Тренер видит дневник');
});
